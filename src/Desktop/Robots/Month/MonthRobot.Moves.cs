namespace Quillet.Desktop.Robots;

// Decides what the robot does next, depending on what is on the screen.
internal partial class MonthRobot
{
    /// <summary>Does the next thing that a player would do: closes an ad, answers a dialog, follows a tutorial, or plays on.</summary>
    protected IEnumerator<Wait> MakeMove()
    {
        if (IsCurtainClosed) return DoNothing();
        if (TestAdLibrary.IsShowing && Stage.Persistent.FindDeep("Close") is { } closeAdButton) return Tap(closeAdButton);
        // The settings can open by mistake if a dialog closes just before the robot presses Escape.
        if (StaticUI.Instance.IsSettingShowing()) return StaticUI.Instance.IsSettingAnimPlaying() ? DoNothing() : Press(Key.Escape);
        if (CurrentDialog is { } dialog) return !dialog.isAnimPlaying && dialog.IsShowing() ? AnswerDialog(dialog) : DoNothing();
        if ((Stage.World.FindDeep("SubGuide") ?? MapTutorial) is { } tutorial) return Tap(tutorial);
        return Stage.Scenes.Active switch
        {
            SceneNames.Login => Tap(Stage.World.FindDeep("Play")!),
            SceneNames.Map => MoveOnMap(),
            SceneNames.ButterflyMap or SceneNames.HolidayMap => MoveOnButterflyMap(),
            SceneNames.Tile => MoveInPuzzleGame(),
            SceneNames.GoldPigMap => MoveOnPostcardMap(),
            _ => Master is null ? DoNothing() : MoveInLevel(),
        };
    }

    /// <summary>Taps a button of the dialog. Collects gifts, but never buys anything.</summary>
    private IEnumerator<Wait> AnswerDialog(Dialog dialog)
    {
        var buttons = GetTappableButtons(dialog.Node).ToList();
        if (dialog is ButterFlyWinDialog) day.CountOtherLevel();
        var answer = ChooseAnswer(dialog, buttons);
        if (answer is not null) yield return Wait.For(Tap(answer));
        else
        {
            // Some dialogs close by themselves. Wait before pressing Escape, which would open the settings if no dialog is left.
            yield return Wait.Seconds(4);
            if (CurrentDialog == dialog) yield return Wait.For(Press(Key.Escape));
        }
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Returns the dialog's button that the robot should tap, or null if there is none.</summary>
    private Button? ChooseAnswer(Dialog dialog, List<Button> buttons)
    {
        // Leave this game if the robot has already played it enough today.
        if (dialog is ButterFlyGameStartDialog && HasFinishedOtherGame && FindButton("Close") is { } leave) return leave;
        // Give up the lost level, unless the button costs something.
        if (dialog is ButterflyGiveUpDialog && FindButton("Yes") is { } giveUp && giveUp.FindDeep("Price") is null) return giveUp;
        // Give the game five stars.
        if (buttons.Find(static button => button is Toggle { Name: "Star5", IsOn: false }) is { } star) return star;
        // Take the coins from the coin jar if that is free.
        if (FindButton("Open") is { } open) return open;
        // Close dialogs that the robot isn't interested in, such as offers and the help.
        var isDeclined = dialog is TournamentDialog or WeekRankChangeNameDialog or MailGiftDialog or WebDialog
            || buttons.Exists(static button => button is PriceButton or { Name: "Buy" });
        if (isDeclined && FindButton("Close") is { } decline) return decline;
        return buttons.FindLast(ContinuesForFree) ?? FindButton("Close");

        static bool ContinuesForFree(Button button) => button is not PriceButton && button.Name is not ("Video" or "Close" or "Buy");

        Button? FindButton(string name) => buttons.Find(button => button.Name == name);
    }
}
