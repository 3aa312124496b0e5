namespace Quillet.Game;

/// <summary>Reports players who return one day or six days after their first start, by the server's clock.</summary>
public sealed class RetentionLogic : Component
{
    private const string FirstStart = "uFirstOpenApp";

    public static void ReportReturningPlayer() => XUtils.GetWebDateTime(Compare, static error => KeelLog.Log.Info(">>>>RetentionLogic error " + error));

    protected override void OnStart() => Stage.Post(ReportReturningPlayer);

    private static void Compare(DateTime now)
    {
        var firstStart = CPlayerPrefs.GetLong(FirstStart);
        if (firstStart == 0)
        {
            CPlayerPrefs.SetLong(FirstStart, DateTime.SpecifyKind(now, DateTimeKind.Local).ToBinary());
            return;
        }
        var days = (now - DateTime.FromBinary(firstStart)).Days;
        if (days is 1 or 6) ReportDataManager.Retention(days);
    }
}
