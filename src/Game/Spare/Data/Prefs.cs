namespace Quillet.Game;

/// <summary>Stores which tutorials the player has completed, and which invitations.</summary>
public static class Prefs
{
    private const string TutorialsKey = "PassGuideTag";

    /// <summary>The initial value. It has a digit for each tutorial, which becomes 1 when the player has completed it.</summary>
    private const string NoTutorials = "00000000";

    public static void SetInvitationCompleted(int index) => CPlayerPrefs.SetBool("InviteComplete_" + index, true);
    public static bool IsInvitationCompleted(int index) => CPlayerPrefs.GetBool("InviteComplete_" + index, false);

    public static bool IsTutorialCompleted(int index) => CPlayerPrefs.GetString(TutorialsKey, NoTutorials).ElementAtOrDefault(index) == '1';

    public static void SetTutorialCompleted(int index)
    {
        var flags = CPlayerPrefs.GetString(TutorialsKey, NoTutorials).ToCharArray();
        flags[index] = '1';
        CPlayerPrefs.SetString(TutorialsKey, new string(flags));
    }
}
