using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The weekly ranking of all players: requests it, uploads the player's points, and gives the rewards.</summary>
public sealed partial class RankData
{
    public const int WeekSeconds = 7 * 24 * 60 * 60;

    private const int TimeoutSeconds = 10;
    private const int IdLength = 20, VisibleIdLength = 8;

    /// <summary>A random id that identifies the player in the ranking. Other players may see its first characters.</summary>
    public string RankingId { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerIDFAID, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerIDFAID);

    /// <summary>The player's name in the ranking while they aren't signed in.</summary>
    public string TempName { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerTempName, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerTempName);

    public void Init()
    {
        if (RankingId != "" && RankingId != PlatformUtil.GetIDFA()) return;
        RankingId = System.Security.Cryptography.RandomNumberGenerator.GetHexString(IdLength, lowercase: true);
        TempName = $"ID{RankingId[..VisibleIdLength]}";
    }

    /// <summary>Requests the rankings of this week and last week. The callback receives null if there was no valid response.</summary>
    public void RequestRanking(Action<ScoreRankDataList?> onResponse)
    {
        var address = $"{Const.GetCloudUrl(RankingPaths.List)}?deviceId={RankingId}";
        ServiceClient.Send<ScoreRankData>(headers => new Request(address) { Headers = headers, TimeoutSeconds = TimeoutSeconds },
            OnRankingReceived, _ => onResponse(null));

        void OnRankingReceived(ScoreRankData response)
        {
            var list = Validate(response.data);
            if (list is not null) NeedGetRewards(list);
            onResponse(list);
        }
    }

    /// <summary>Returns the points in a row of the ranking, or 0 if they aren't a number.</summary>
    public static int GetPoints(GloInfoCardModel row) => int.TryParse(row.score, CultureInfo.InvariantCulture, out var points) ? points : 0;

    /// <summary>Whether a row of the ranking is the player's own.</summary>
    public bool IsSelf(GloInfoCardModel row) => row.deviceId == RankingId;

    /// <summary>Removes empty rows from a ranking. Returns null if the ranking is incomplete.</summary>
    private static ScoreRankDataList? Validate(ScoreRankDataList? list)
    {
        if (list is not { gloInfoList: { } now, lastWeekgloInfoList: { } last, refersTime: > 0 }) return null;
        now.RemoveAll(static row => row is null);
        last.RemoveAll(static row => row is null);
        return list;
    }
}
