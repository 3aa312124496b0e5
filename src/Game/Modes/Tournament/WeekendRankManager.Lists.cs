using Quillet.Service;

namespace Quillet.Game;

// Who is ahead. A row's rank is its place in the list; only what the player has earned since then is counted here.
public sealed partial class WeekendRankManager
{
    public int GetLocalRankIndex() => curPlayer?.Rank ?? 0;

    /// <summary>As the service ranked it last. Without a network it stays.</summary>
    public List<RankPlayer> GetRankList()
    {
        if (localData.RankList.Value.Count == 0) localRank = [CurPlayer(1)];
        else Show(localData.RankList.Value);
        return localRank;
    }

    /// <summary>How the last tournament ended; none while that isn't known.</summary>
    public List<RankPlayer>? GetFinalRankList()
    {
        if (localData.FinalRankList.Value is not { Count: > 0 } rows) return null;
        Show(rows);
        return localRank;
    }

    /// <summary>The last table with the player where the newest stars lead. Before somebody with as many.</summary>
    public List<RankPlayer> GetLocalRankList()
    {
        var star = localData.Star.Value;
        if (curPlayer?.Star == star)
        {
            // It may have been chosen since.
            curPlayer.UserName = localData.UserName.Value;
            return localRank;
        }
        var rows = localData.RankList.Value;
        if (rows.Count == 0) return localRank = [CurPlayer(1)];
        localRank = [.. rows.Where(static row => row.DeviceID != DeviceId).Select(static row => row.Clone())];
        var place = localRank.FindIndex(row => row.Star <= star) is var found and >= 0 ? found : localRank.Count;
        curPlayer = CurPlayer(place + 1);
        if (place < rows.Count) (curPlayer.RewardCoin, curPlayer.RewardCoinV2) = (rows[place].RewardCoin, rows[place].RewardCoinV2);
        localRank.Insert(place, curPlayer);
        for (var i = 0; i < localRank.Count; i++) localRank[i].Rank = i + 1;
        return localRank;
    }

    /// <summary>What the player's place brings.</summary>
    public int GetRewardCoin()
    {
        if (curPlayer is null) GetFinalRankList();
        if (curPlayer is null) return 0;
        return TournamentAppearance.Current.GetReward(curPlayer);
    }

    /// <summary>The player's row from what is known here.</summary>
    public RankPlayer CurPlayer(int rank) => new()
    {
        DeviceID = DeviceId, UserName = localData.UserName.Value, HeadIndex = localData.HeadIndex.Value, HeadUrl = Data.FireBaseData.FaceBookImageUrl,
        Star = localData.Star.Value, Rank = rank,
    };

    public RankPlayer UpdatePlayer(RankPlayer oldInfo, RankPlayer newInfo)
    {
        (oldInfo.DeviceID, oldInfo.UserName, oldInfo.HeadIndex, oldInfo.HeadUrl, oldInfo.Star) =
            (newInfo.DeviceID, newInfo.UserName, newInfo.HeadIndex, newInfo.HeadUrl, newInfo.Star);
        return oldInfo;
    }

    public string RandomUserName()
    {
        try
        {
            var pool = DataHepler.LoadLocalAsset<NamePool>($"{Const.ConfigBundleFolder}/names", "names")!;
            return Stage.Random.Pick([.. pool.boys, .. pool.girls]);
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return "null";
        }
    }

    public int RandomHeadIndex() => Stage.Random.Between(0, Avatars);

    /// <summary>A name that the player typed stays.</summary>
    private void OnFaceBookUserInfoLoaded()
    {
        AskOthers();
        if (PlayerAppearance.FindPictureNumber(Data.FireBaseData.FaceBookImageUrl) is { } face) localData.HeadIndex.Value = face;
        if (localData.UserNameState.Value == WeekendRankData.NameTyped || Data.FireBaseData.FBUsername is not { Length: > 0 } name) return;
        localData.UserName.Value = name.Length > UserNameMaxLen ? name[..UserNameMaxLen] : name;
        localData.UserNameState.Value = WeekendRankData.NameOfFacebook;
    }

    /// <summary>By the service's newest table, with the stars that it doesn't have yet.</summary>
    private void Place()
    {
        GetRankList();
        GetLocalRankList();
    }

    private void Show(List<RankPlayer> rows)
    {
        (curPlayer, localRank) = (null, [.. rows]);
        for (var i = 0; i < rows.Count; i++)
        {
            var row = rows[i];
            row.Rank = i + 1;
            if (row.DeviceID != DeviceId) continue;
            (row.UserName, row.HeadIndex, row.HeadUrl) = (localData.UserName.Value, localData.HeadIndex.Value, Data.FireBaseData.FaceBookImageUrl);
            curPlayer = row;
        }
    }
}

/// <summary>First names for those who haven't chosen one.</summary>
public sealed class NamePool
{
    public List<string> boys = [];
    public List<string> girls = [];
}
