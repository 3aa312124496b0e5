namespace Quillet.Game;

/// <summary>The paths of the records on the service, and the names of the values in them.</summary>
public static class FireBaseConfig
{
    public const string UserInfo = "androidUserInfo", Message = "androidGift", UserData = "UserData";
    public const string UserId = "id", UserName = "name", PhotoUrl = "photoUrl", Score = "score", World = "world", SubWorld = "subWorld", Level = "level";

    /// <summary>The address of the web page for shared pictures, or empty if there is none. "{0}" stands for the picture's name.</summary>
    public static string ShareURL => Settings.SharePage;

    public static string GiftURL => URLSetting.GetUrl("/sendGift");
    public static string NpcURL => URLSetting.GetUrl("/checkFriends");
}
