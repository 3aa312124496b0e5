namespace Quillet.Game;

// These values are stored, but nothing in the game uses them.
public sealed partial class PlayerData
{
    /// <summary>The number that stands for the language of the words.</summary>
    public int Player_Language { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerLanguage, field = value); } = ReadInt(PrefKeys.PlayerLanguage);

    public string IapNetUrl { get; set => CPlayerPrefs.SetString(PrefKeys.IapNetUrl, field = value); } = ReadText(PrefKeys.IapNetUrl);

    public bool Downloadbackground { get; set => CPlayerPrefs.SetBool(PrefKeys.Player_Downloadbackground, field = value); } =
        ReadBool(PrefKeys.Player_Downloadbackground);

    public bool ButterflyPlayersceneToMap
    {
        get => UPlayerPrefs.GetBool("ButterflyPlayersceneToMap", false);
        set => UPlayerPrefs.SetBool("ButterflyPlayersceneToMap", value);
    }

    public bool ReportedTagChangeValue { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedTagChangeValue, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedTagChangeValue, false);
}
