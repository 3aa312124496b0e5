/*
 * Passes launches and spent coins to the platform that FaceBookManager holds; both go through Log,
 * which drops events, rather than queueing them, until the platform is initialized.
 */
namespace Quillet.Game;

/// <summary>Reports game events to the social platform.</summary>
public static partial class FBAppEvents
{
    private static ISocialPlatform Platform => AppFacade.Instance.GetFaceBookManager.Platform;

    public static void LaunchEvent() => Log("fb_mobile_activate_app", "", "");
    public static void SpentCoins(int coins, string item) => Log("fb_mobile_spent_credits", "fb_content_id", item, coins);

    private static void Log(string name, string parameter, string text, float? value = null)
    {
        if (Platform.IsInitialized) Platform.LogAppEvent(name, parameter, text, value);
    }
}
