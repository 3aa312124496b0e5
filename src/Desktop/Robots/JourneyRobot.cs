using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Looks at the pages of the journey.</summary>
internal sealed class JourneyRobot(string argument) : LevelRobot
{
    private static PageManager Pages => PageManager.Instance!;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the title", static () => AppSDK.IsInitialized));
        var parts = argument.Split('/');
        Player.LevelData.UnlockedWorld = 1;
        var hub = AppFacade.Instance.AdditionalGameManager;
        hub.CanGuideActivityOpen = hub.CanGuideQuickEnterLevel = false;
        TestLevel.Open(parts[0]);
        yield return Wait.For(Expect("the scene", static () => PageManager.Instance?.Current is { isOpened: true }));
        yield return Wait.Seconds(1);
        foreach (var what in parts[1..])
        {
            var node = Stage.World.FindDeep(what);
            if (float.TryParse(what, out var seconds)) yield return Wait.Seconds(seconds);
            else if (what.StartsWith("UI", StringComparison.Ordinal)) Pages.OpenUI(what);
            else if (Enum.TryParse<SlotFullPageMode>(what, out var mode)) Pages.OpenUI("UITileSlotFull", new UITileSlotFullParam(AppFacade.Instance.AdditionalGameManager.Playing!, mode, 0, 0, 0));
            else if (what == "Esc") yield return Wait.For(Press(Key.Escape));
            else if (node is not null) yield return Wait.For(Tap(node));
            else Fail($"no {what}");
            yield return Wait.Seconds(1);
            yield return Wait.For(Shoot(what));
        }
    }
}
