namespace Quillet.Game;

/// <summary>The way between sub-worlds. There is no map to look at yet, so one button leads on to the newest level.</summary>
public static class MapScene
{
    private static LevelData Level => AppFacade.Instance.GetDataManager.LevelData;

    public static Node Build() => new Canvas
    {
        Children = [BackgroundChanger.Make(), Level.HasPassAllLevel() ? Ending() : GoOn(), new SceneOverlay()],
    };

    private static Button GoOn() => new(Theme.Green, $"Level {Level.CurrentAbsUnlockLevel}") { Name = "Go", Click = static () => CUtils.Go(0) };

    /// <summary>For whoever has won the last level that there is.</summary>
    private static Node Ending()
    {
        var card = new Card("The end!", Theme.Gold)
        {
            Children = [
                new Panel { Picture = "ui/icon-trophy", Size = (210, 210) },
                new Paragraph($"You have won all {Level.ClassicTotalLevelCount} levels. What a journey!"),
                new Paragraph("New ones will come. Until then the last level is yours to play again.") { Color = Theme.SoftInk },
                new Button(Theme.Green, "Play on") { Name = "PlayOn", Click = static () => CUtils.Go(0) },
            ],
        };
        Entrance.Of(card).Trigger("show");
        return card;
    }
}
