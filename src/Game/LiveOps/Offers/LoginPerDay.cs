namespace Quillet.Game;

/// <summary>What begins anew with each day.</summary>
public static class LoginPerDay
{
    public static void Init()
    {
        CUtils.SetPlayerOnToday();
        ReportDataManager.PlayerLogin();
    }
}
