namespace Quillet.Game;

/// <summary>Opens the help about points in front of the current dialog.</summary>
public sealed class HowToPlayLogic : Component
{
    public void OpenScoreHelp() =>
        DialogController.Instance?.ShowDialog(DialogType.HowToPlayGoodScoreDialog, DialogShow.SHOW_PREVIOUS, new DialogParams().putExtraInt("imageIndex", 3));
}
