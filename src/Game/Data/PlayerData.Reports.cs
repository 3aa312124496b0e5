namespace Quillet.Game;

// This part contains values for reports: what has been reported already, and what is reported about this player.
public sealed partial class PlayerData
{
    /// <summary>The value of <see cref="NeedReport"/>. Null until it is first needed.</summary>
    private bool? needReport;

    /// <summary>The names of one-time events that have been reported already, each followed by a comma.</summary>
    public string PlayerPreserve { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerPreserve, field = value); } = ReadText(PrefKeys.PlayerPreserve);

    public string AdUserGroup { get; set => UPlayerPrefs.SetString(PrefKeys.AdUserGroup, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.AdUserGroup);

    public bool ReportedBaseData { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedBaseData, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedBaseData, false);

    public bool ReportedInitialValue { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedInitialValue, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedInitialValue, false);

    public string FaqReportFbbaseDataFBId { get; set => UPlayerPrefs.SetString(PrefKeys.BQFBBaseDataFbId, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.BQFBBaseDataFbId);

    /// <summary>Whether detailed reports about this player are sent. For new players, chance decides this once. For all others, it is false.</summary>
    public bool NeedReport => needReport ??= ReportChoices.ShouldSendDetails(LoginDays);

    /// <summary>Whether the player's first rewarded video is reported. Only true for new players, who were in the first level when this was decided.</summary>
    public bool NeedReportFirstVideoShow => ReportChoices.ShouldSendFirstVideo();

    /// <summary>The player's prices and rewards as JSON: those of a saved game, or else the current ones. Empty until prices are set.</summary>
    public string EconomicConfigData
    {
        get
        {
            if (field == "" && Data.BusinessData.EconomicIsAready) EconomicConfigData = EconomicServerEntities.CreateJson();
            return field;
        }
        set => UPlayerPrefs.SetString(PrefKeys.EconomicConfigData, field = value);
    } = UPlayerPrefs.GetString(PrefKeys.EconomicConfigData);
}
