namespace Quillet.Game;

/// <summary>Numbered marks in the prefixed store.</summary>
public static class Prefs
{
    private const string PassGuideTag = nameof(PassGuideTag);
    private const string NoGuides = "00000000";

    public static void SetInviteComplete(int index) => CPlayerPrefs.SetBool("InviteComplete_" + index, true);
    public static bool GetInviteComplete(int index) => CPlayerPrefs.GetBool("InviteComplete_" + index, false);

    public static bool hasPassGuide(int index) => CPlayerPrefs.GetString(PassGuideTag, NoGuides).ElementAtOrDefault(index) == '1';

    public static void setPassGuide(int index)
    {
        var marks = CPlayerPrefs.GetString(PassGuideTag, NoGuides).ToCharArray();
        marks[index] = '1';
        CPlayerPrefs.SetString(PassGuideTag, new string(marks));
    }
}
