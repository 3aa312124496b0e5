namespace Quillet.Game;

/// <summary>Stores which tutorials the player has completed, and which invitations.</summary>
public static class Prefs
{
    private const string PassGuideTag = nameof(PassGuideTag);

    /// <summary>A digit for each tutorial, which becomes 1 when the player has completed it.</summary>
    private const string NoGuides = "00000000";

    public static void SetInviteComplete(int index) => CPlayerPrefs.SetBool("InviteComplete_" + index, true);
    public static bool GetInviteComplete(int index) => CPlayerPrefs.GetBool("InviteComplete_" + index, false);

    public static bool hasPassGuide(int index) => CPlayerPrefs.GetString(PassGuideTag, NoGuides).ElementAtOrDefault(index) == '1';

    public static void setPassGuide(int index)
    {
        var flags = CPlayerPrefs.GetString(PassGuideTag, NoGuides).ToCharArray();
        flags[index] = '1';
        CPlayerPrefs.SetString(PassGuideTag, new string(flags));
    }
}
