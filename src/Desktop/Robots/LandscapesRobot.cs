namespace Quillet.Desktop.Robots;

/// <summary>Shows all animated landscapes without anything in front, and takes a screenshot of each.</summary>
internal sealed class LandscapesRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        foreach (var part in Stage.World.FindDeep<BackgroundChanger>()!.Node.Parent!.Children) part.Active = part.Get<BackgroundChanger>() is not null;
        foreach (var effect in Player.ListBackgroundEffectData!.ListEffect)
        {
            EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, effect.LevelId);
            yield return Wait.For(TakeScreenshot(effect.LevelId, delay: 1.6f));
        }
    }
}
