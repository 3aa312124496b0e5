namespace Quillet.Game;

/// <summary>The addresses of endpoints that have another path in test builds.</summary>
public static class URLSetting
{
    public static string APP_LOGIN_URL => GetUrl("/quilletRegister");
    public static string SERVER_GIFT_URL => GetUrl("/quilletABusiness");

    public static string GetUrl(string path) => Const.GetCloudUrl(ConsoleManager.Instance is { AppIsRelease: false } ? path + "Test" : path);
}
