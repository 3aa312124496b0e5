namespace Quillet.Game;

/// <summary>
/// Announces what the player has unlocked together with a new sub-world: a tutorial points at the first level of the second sub-world, and a dialog opens when
/// there is a new garden.
/// </summary>
public sealed class SubWorldAnnouncer : Component
{
    private static LevelData Progress => Data.LevelData;

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<Vec2>(GlobalEvents.UnlockNewSubword, StartLevelTutorial);
        EventDispatcher.AddEventListener(GlobalEvents.UnlockNewSubwordComplete, AnnounceGarden);
    }

    protected override void OnDestroy() => EventDispatcher.RemoveEventListener(GlobalEvents.UnlockNewSubwordComplete, AnnounceGarden);

    /// <summary>
    /// Starts the tutorial that points at the first level of the second sub-world. If a panel or dialog is open, the tutorial is skipped, because a click there
    /// would end it unseen.
    /// </summary>
    private void StartLevelTutorial(Vec2 screenPosition)
    {
        if (StaticUI.Instance is { isMapSidebarShowing: true } or { IsSceneCovered: true }) return;
        if (!ArrivalPopups.TryReserve()) return;
        var map = MapWorld.Main!;
        var levelPosition = map.GetWorldPoint(screenPosition);
        Node.Add(SubGuideScript.Create(() => map.GetScreenPosition(levelPosition)));
    }

    /// <summary>Announces the garden that opens together with a new sub-world, if the gardens are unlocked.</summary>
    private static void AnnounceGarden()
    {
        if (!Data.PlayerData.IsButterflyStart) return;
        if (Progress.ButterflyUnlockSubworld < Progress.ButterflyTotalSubworlds)
        {
            Data.PlayerData.IsButterflyHasNewUnlock = true;
            if (CanShowGardenDialog() && ArrivalPopups.TryReserve()) DialogController.Instance?.Open(new ButterflyUnlockDialog());
        }
        EventDispatcher.TriggerEvent(GlobalEvents.ButterflyUnlockSubworld);
    }

    /// <summary>
    /// Returns whether the dialog about the new garden can open now. Otherwise, only the gardens' button on the map shows that there is a new one.
    /// </summary>
    private static bool CanShowGardenDialog()
    {
        if (StaticUI.Instance.HasSomethingShow() || DialogController.Instance is not { Current: null }) return false;
        // The tutorial about the first daily puzzle is more important than this dialog.
        if (Progress.CurrentAbsUnlockLevel == DailyPuzzle.UnlockLevel) return false;
        // The dialog leads to the next garden to play, so it only opens if that is the new garden.
        var isNextToPlay = Progress.ButterflyCurrentNeedPlaySubworld == Progress.ButterflyUnlockSubworld;
        return isNextToPlay && Data.GuideData.ButterflyEnterBtnClicked.Value;
    }
}
