namespace Quillet.Desktop.Robots;

/// <summary>Takes a screenshot of each animated background landscape, without the user interface in front.</summary>
internal sealed class LandscapesRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        var level = Stage.World.FindDeep<BackgroundChanger>()!.Node.Parent!;
        foreach (var part in level.Children) part.Active = part.Get<BackgroundChanger>() is not null;
        foreach (var effect in Player.ListBackgroundEffectData!.ListEffect)
        {
            EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, effect.LevelId);
            yield return Wait.For(TakeScreenshot(effect.LevelId, delay: 1.6f));
        }
    }
}
