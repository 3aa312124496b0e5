namespace Quillet.Game;

/// <summary>Where messages go. Test builds have addresses of their own.</summary>
public static class URLSetting
{
    public static string APP_LOGIN_URL => Of("/quilletRegister");
    public static string SERVER_GIFT_URL => Of("/quilletABusiness");

    public static string Of(string path) => Const.Cloud(ConsoleManager._instacne is { AppIsRelease: false } ? path + "Test" : path);
}
