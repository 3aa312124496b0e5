namespace Quillet.Game;

/// <summary>Where messages go. Test builds have addresses of their own.</summary>
public static class URLSetting
{
    public static string APP_LOGIN_URL => GetUrl("/quilletRegister");
    public static string SERVER_GIFT_URL => GetUrl("/quilletABusiness");

    public static string GetUrl(string path) => Const.GetCloudUrl(ConsoleManager._instacne is { AppIsRelease: false } ? path + "Test" : path);
}
