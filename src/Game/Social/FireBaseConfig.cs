namespace Quillet.Game;

/// <summary>Where records lie at the service, and what stands in them. Test builds have addresses of their own.</summary>
public static class FireBaseConfig
{
    public const string UserInfo = "androidUserInfo", Message = "androidGift", UserData = "UserData";
    public const string UserId = "id", UserName = "name", PhotoUrl = "photoUrl", Score = "score", World = "world", SubWorld = "subWorld", Level = "level";

    /// <summary>A page that shows others a picture, whose name takes the place of "{0}". Empty if there is none.</summary>
    public static string ShareURL => Settings.SharePage;
    public static string GiftURL => URLSetting.GetUrl("/sendGift");
    public static string NpcURL => URLSetting.GetUrl("/checkFriends");
}
