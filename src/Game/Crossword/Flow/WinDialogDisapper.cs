namespace Quillet.Game;

/// <summary>The step between a win and the start of the next level. It also runs before the first level of the scene.</summary>
public class WinDialogDisapper : State
{
    public override void Start()
    {
        if (Data.Exists())
        {
            PromoteController.Instance.OnLevelFinishedLoading(Stage.Scenes.Active);
            Data.BusinessData.TaggingPlayer();
        }
        End();
    }

    public override void End() => Manager.restartGame!.Start();
}
