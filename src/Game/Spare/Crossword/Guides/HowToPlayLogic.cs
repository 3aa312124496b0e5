namespace Quillet.Game;

/// <summary>Opens the help about points, over whatever dialog asks for it.</summary>
public sealed class HowToPlayLogic : Component
{
    public void ScoreClick() =>
        DialogController.instance?.ShowDialog(DialogType.HowToPlayGoodScoreDialog, DialogShow.SHOW_PREVIOUS, new DialogParams().putExtraInt("imageIndex", 3));
}
