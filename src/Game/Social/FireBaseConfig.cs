namespace Quillet.Game;

/// <summary>The paths of records on the service, and the names of their values.</summary>
public static class FireBaseConfig
{
    public const string UserInfo = "androidUserInfo", Message = "androidGift", UserData = "UserData";
    public const string UserId = "id", UserName = "name", PhotoUrl = "photoUrl", Score = "score", World = "world", SubWorld = "subWorld", Level = "level";

    /// <summary>The address of a web page that shows a shared picture. "{0}" stands for the picture's name. Empty if there is no such page.</summary>
    public static string ShareURL => Settings.SharePage;

    public static string GiftURL => URLSetting.GetUrl("/sendGift");
    public static string NpcURL => URLSetting.GetUrl("/checkFriends");
}
