using Quillet.Service;

namespace Quillet.Game;

/// <summary>This part updates the player's segment. <see cref="SegmentAssignment"/> contains the rules. Testers can choose another segment.</summary>
public sealed partial class BusinessData
{
    private readonly SegmentAssignment assignment = new();

    /// <summary>The name of the player's segment. After each start of the game, it is determined when this property is first read.</summary>
    public string PlayerTag
    {
        get
        {
            if (useFakeTag) return fakeTag;
            if (Data.ProcessData is { PlayerHasTag: false } process)
            {
                process.PlayerHasTag = true;
                TaggingPlayer();
            }
            return assignment.Tag;
        }
        set => assignment.Tag = value;
    }

    /// <summary>Whether a tester has replaced the player's segment by <see cref="fakeTag"/>.</summary>
    public bool useFakeTag
    {
        get;
        set
        {
            UPlayerPrefs.SetBool(PrefKeys.UseFakeTag, field = value);
            EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        }
    } = UPlayerPrefs.GetBool(PrefKeys.UseFakeTag, false);

    /// <summary>The segment that a tester has chosen for the player. Setting it also loads that segment's configuration.</summary>
    public string fakeTag
    {
        get;
        set
        {
            UPlayerPrefs.SetString(PrefKeys.FakeTag, field = value);
            EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        }
    } = UPlayerPrefs.GetString(PrefKeys.FakeTag, Segments.DefaultTag);

    /// <summary>The segment that belongs to the advertising campaign through which the player found the game.</summary>
    public string FirstTag { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerFirstTag, field = value); } =
        CUtils.GetStringPlayerPrefs(PrefKeys.PlayerFirstTag, Segments.DefaultTag);

    /// <summary>Determines the segment of a paying player by the money spent, and that of other players by their campaign and progress.</summary>
    public void TaggingPlayer()
    {
        if (ConfigData.GetCurrentUserConfig() is null)
        {
            Data.ProcessData.PlayerHasTag = false;
            return;
        }
        if (Data.SourceData is not { } server) return;
        var previousTag = assignment.Tag;
        var isFirst = !CPlayerPrefs.HasKey(PrefKeys.Player_PlayerTag);
        var spent = PlayerCostMoney;
        if (spent != 0) assignment.AssignBySpending(server, spent);
        else assignment.AssignWithoutSpending(server);
        UseTesterTag();
        if (assignment.Tag != previousTag) OnTagChanged(previousTag, isFirst);
    }

    /// <summary>Applies the segment that a tester has chosen in the debug console.</summary>
    private void UseTesterTag()
    {
        if (ConsoleManager.Instance is { UseTestURL: true } && ConsoleDialog.targetTag != "") PlayerTag = ConsoleDialog.targetTag;
    }

    private void OnTagChanged(string previousTag, bool isFirst)
    {
        // "The segment has changed"
        KeelLog.Log.Info($"{previousTag}标签发生变化{assignment.Tag}");
        // Some activities are only offered to certain segments, so the player's activities are chosen again.
        if (Data.ProcessData.ActivityData is { } offered) Data.CurrentActivityData.ChangeActivityData(offered);
        ReportDataManager.NewFeatureUser();
        // A segment that a tester has chosen isn't reported.
        if (ConsoleDialog.targetTag == "")
        {
            ReportDataManager.PlayerTagChange(previousTag, assignment.Tag);
            if (isFirst) ReportDataManager.AnlyTag($"first{previousTag}_{assignment.Tag}");
        }
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        BQAnalyReport.PlayerTagChange();
    }
}
