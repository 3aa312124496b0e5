using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The tournament's ranking, as the game shows it. The service sends the rows sorted, so a player's rank is the position in the list. The player's own row has
/// the latest name and picture, and after <see cref="ApplyLatestStars"/> also the latest stars, which the service may not know yet.
/// </summary>
public sealed class TournamentRanking
{
    private static WeekendRankData State => Data.WeekendRankData;

    public List<RankPlayer> Rows { get; private set; } = [];

    /// <summary>The player's own row; null if the player's rank isn't known.</summary>
    public RankPlayer? OwnRow { get; private set; }

    public void Clear()
    {
        Rows = [];
        OwnRow = null;
    }

    /// <summary>Shows the ranking that the service has sent, with the player's latest name and picture. If it has no rows, shows only the player.</summary>
    public void Show(List<RankPlayer> receivedRows)
    {
        if (receivedRows.Count == 0)
        {
            ShowOnlyPlayer();
            return;
        }
        Rows = [.. receivedRows];
        SetRanks();
        OwnRow = null;
        foreach (var row in Rows.Where(IsOwn))
        {
            row.UserName = State.UserName.Value;
            row.HeadIndex = State.HeadIndex.Value;
            row.HeadUrl = Data.FireBaseData.FaceBookImageUrl;
            OwnRow = row;
        }
    }

    /// <summary>Moves the player to the rank for their latest stars, which the service may not know yet.</summary>
    /// <param name="receivedRows">The last ranking that the service has sent.</param>
    public void ApplyLatestStars(List<RankPlayer> receivedRows)
    {
        // The player may have changed their name since the ranking was sent.
        if (OwnRow?.Star == State.Star.Value) OwnRow.UserName = State.UserName.Value;
        else if (receivedRows.Count == 0) ShowOnlyPlayer();
        else InsertPlayer(receivedRows);
    }

    /// <summary>Inserts the player into a copy of the ranking. If several players have the same number of stars, the player comes first.</summary>
    private void InsertPlayer(List<RankPlayer> receivedRows)
    {
        Rows = [.. receivedRows.Where(static row => !IsOwn(row)).Select(static row => row.Clone())];
        var ownRow = CreateOwnRow();
        var index = Rows.FindIndex(row => row.Star <= ownRow.Star);
        if (index < 0) index = Rows.Count;
        if (index < receivedRows.Count)
        {
            // The player's reward depends on the new rank.
            ownRow.RewardCoin = receivedRows[index].RewardCoin;
            ownRow.RewardCoinV2 = receivedRows[index].RewardCoinV2;
        }
        Rows.Insert(index, ownRow);
        SetRanks();
        OwnRow = ownRow;
    }

    /// <summary>Shows a ranking with only the player. <see cref="OwnRow"/> keeps the last known rank, if there is one.</summary>
    private void ShowOnlyPlayer()
    {
        Rows = [CreateOwnRow()];
        SetRanks();
    }

    private void SetRanks()
    {
        for (var i = 0; i < Rows.Count; i++) Rows[i].Rank = i + 1;
    }

    private static bool IsOwn(RankPlayer row) => row.DeviceID == WeekendRankManager.DeviceId;

    private static RankPlayer CreateOwnRow() => new()
    {
        DeviceID = WeekendRankManager.DeviceId, UserName = State.UserName.Value, HeadIndex = State.HeadIndex.Value,
        HeadUrl = Data.FireBaseData.FaceBookImageUrl, Star = State.Star.Value,
    };
}
