namespace Quillet.Game;

/// <summary>Runs between a win and the next level, and before the first level of the scene.</summary>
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
