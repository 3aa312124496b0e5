using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

// This part contains the tournament's ranking. The service sends it sorted, so a player's rank is the position in the list. Stars that the player has earned
// after the service sent the list are added here.
public sealed partial class WeekendRankManager
{
    /// <summary>Returns the player's rank in the tournament, from 1; 0 if the rank isn't known.</summary>
    public int GetLocalRankIndex() => ownRow?.Rank ?? 0;

    /// <summary>Returns the last ranking that the service has sent. If there is none, returns a list with only the player.</summary>
    public List<RankPlayer> GetRankList()
    {
        if (State.RankList.Value.Count == 0) ranking = [CreateOwnRow(1)];
        else SetRanking(State.RankList.Value);
        return ranking;
    }

    /// <summary>Returns the final ranking of the last tournament; null if it isn't known yet.</summary>
    public List<RankPlayer>? GetFinalRankList()
    {
        if (State.FinalRankList.Value is not { Count: > 0 } rows) return null;
        SetRanking(rows);
        return ranking;
    }

    /// <summary>
    /// Returns the last ranking from the service, after moving the player to the rank for their latest stars. If several players have the same number of stars,
    /// the player comes first.
    /// </summary>
    public List<RankPlayer> GetLocalRankList()
    {
        // The player may have changed their name since the ranking was sent.
        if (ownRow?.Star == State.Star.Value) ownRow.UserName = State.UserName.Value;
        else if (State.RankList.Value.Count == 0) ranking = [CreateOwnRow(1)];
        else RankByLatestStars(State.RankList.Value);
        return ranking;
    }

    /// <summary>Copies the ranking from the service, and inserts the player at the rank for their latest stars.</summary>
    private void RankByLatestStars(List<RankPlayer> rows)
    {
        ranking = [.. rows.Where(static row => row.DeviceID != DeviceId).Select(static row => row.Clone())];
        var ownStars = State.Star.Value;
        var index = ranking.FindIndex(row => row.Star <= ownStars);
        if (index < 0) index = ranking.Count;
        ownRow = CreateOwnRow(index + 1);
        if (index < rows.Count)
        {
            // The player's reward depends on the new rank.
            ownRow.RewardCoin = rows[index].RewardCoin;
            ownRow.RewardCoinV2 = rows[index].RewardCoinV2;
        }
        ranking.Insert(index, ownRow);
        for (var i = 0; i < ranking.Count; i++) ranking[i].Rank = i + 1;
    }

    /// <summary>Returns how many coins the player gets for their rank.</summary>
    public int GetRewardCoin()
    {
        if (ownRow is null) GetFinalRankList();
        if (ownRow is null) return 0;
        return TournamentAppearance.Current.GetReward(ownRow);
    }

    public string RandomUserName()
    {
        try
        {
            var pool = DataHepler.LoadLocalAsset<NamePool>($"{Const.ConfigBundleFolder}/names", "names")!;
            return Stage.Random.Pick([.. pool.BoyNames, .. pool.GirlNames]);
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return "null";
        }
    }

    public int RandomHeadIndex() => Stage.Random.Between(0, AvatarCount);

    /// <summary>
    /// Called when the player has signed in. Uses the account's picture in the tournament. Also uses the account's name, unless the player has typed
    /// a name.
    /// </summary>
    private void OnFaceBookUserInfoLoaded()
    {
        RequestRanking();
        if (PlayerAppearance.FindPictureNumber(Data.FireBaseData.FaceBookImageUrl) is { } pictureNumber) State.HeadIndex.Value = pictureNumber;
        var hasTypedName = State.UserNameState.Value == WeekendRankData.NameTyped;
        if (hasTypedName || Data.FireBaseData.FBUsername is not { Length: > 0 } name) return;
        State.UserName.Value = name.Length > UserNameMaxLen ? name[..UserNameMaxLen] : name;
        State.UserNameState.Value = WeekendRankData.NameOfFacebook;
    }

    /// <summary>Uses the latest ranking from the service, and adds the player's stars that the service doesn't know yet.</summary>
    private void UpdateRanking()
    {
        GetRankList();
        GetLocalRankList();
    }

    /// <summary>Creates the player's own row of the ranking.</summary>
    private static RankPlayer CreateOwnRow(int rank) => new()
    {
        DeviceID = DeviceId, UserName = State.UserName.Value, HeadIndex = State.HeadIndex.Value, HeadUrl = Data.FireBaseData.FaceBookImageUrl,
        Star = State.Star.Value, Rank = rank,
    };

    private void SetRanking(List<RankPlayer> rows)
    {
        ownRow = null;
        ranking = [.. rows];
        for (var i = 0; i < rows.Count; i++)
        {
            var row = rows[i];
            row.Rank = i + 1;
            if (row.DeviceID != DeviceId) continue;
            row.UserName = State.UserName.Value;
            row.HeadIndex = State.HeadIndex.Value;
            row.HeadUrl = Data.FireBaseData.FaceBookImageUrl;
            ownRow = row;
        }
    }
}

/// <summary>First names for players who haven't chosen a name.</summary>
public sealed class NamePool
{
    [JsonProperty("boys")]
    public List<string> BoyNames = [];

    [JsonProperty("girls")]
    public List<string> GirlNames = [];
}
