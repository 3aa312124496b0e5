namespace Quillet.Game;

/// <summary>Runs between a win and the next level, and before the first level of the scene.</summary>
public class WinDialogDisapper : State
{
    public override void Start()
    {
        ResetGame();
        End();
    }

    public override void End() => Manager.restartGame!.Start();

    public virtual void ResetGame()
    {
        if (!Data.Exists()) return;
        PromoteController.Instance.OnLevelFinishedLoading(Stage.Scenes.Active);
        Data.BusinessData.TaggingPlayer();
    }

    public virtual void ClickNest() { }
}
