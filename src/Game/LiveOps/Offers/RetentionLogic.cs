namespace Quillet.Game;

/// <summary>Reports that a player has returned one day or six days after the first start of the game. The days are counted by the server's clock.</summary>
public sealed class RetentionLogic : Component
{
    private const string FirstStartKey = "uFirstOpenApp";

    /// <summary>Requests the server's time. If the player first started the game one day or six days ago, reports that the player has returned.</summary>
    public static void ReportReturningPlayer() =>
        XUtils.GetWebDateTime(ReportReturn, static error => KeelLog.Log.Info(">>>>RetentionLogic error " + error));

    protected override void OnStart() => Stage.Post(ReportReturningPlayer);

    private static void ReportReturn(DateTime now)
    {
        var firstStart = CPlayerPrefs.GetLong(FirstStartKey);
        if (firstStart == 0)
        {
            CPlayerPrefs.SetLong(FirstStartKey, DateTime.SpecifyKind(now, DateTimeKind.Local).ToBinary());
            return;
        }
        var days = (now - DateTime.FromBinary(firstStart)).Days;
        if (days is 1 or 6) ReportDataManager.Retention(days);
    }
}
