namespace Quillet.Game;

/// <summary>Reports players who come back on the second and on the seventh day, by the server's clock.</summary>
public sealed class RetentionLogic : Component
{
    private const string FirstStart = "uFirstOpenApp";

    public static void CheckRetention() => XUtils.GetWebDateTime(Compare, static error => KeelLog.Log.Info(">>>>RetentionLogic error " + error));

    protected override void OnStart() => Stage.Post(CheckRetention);

    private static void Compare(DateTime now)
    {
        var first = CPlayerPrefs.GetLong(FirstStart);
        if (first == 0) CPlayerPrefs.SetLong(FirstStart, DateTime.SpecifyKind(now, DateTimeKind.Local).ToBinary());
        else if ((now - DateTime.FromBinary(first)).Days is var days and (1 or 6)) ReportDataManager.Retention(days);
    }
}
