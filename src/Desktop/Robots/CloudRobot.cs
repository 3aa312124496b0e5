using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests a saved game that is shared by two computers, "desk" and "laptop". The player signs in on both with the same passphrase, chooses one of the
/// two saved games, and plays on. Then a guest signs in on the laptop.
/// </summary>
/// <param name="part">
/// The only step to run, for tests that kill the game during that step: <see cref="PrintWords"/>, or <see cref="UseOther"/> or
/// <see cref="UseOwn"/> followed by a passphrase. Empty to run all steps.
/// </param>
internal sealed partial class CloudRobot(string part) : SocialRobot
{
    /// <summary>The argument with which the robot only requests a passphrase and prints it.</summary>
    public const string PrintWords = "words";

    /// <summary>
    /// The arguments with which the robot signs in with a passphrase, and then takes the other computer's saved game or keeps its own. The robot
    /// prints each step. At the end, it waits until the test kills the game.
    /// </summary>
    public const string UseOther = "take ", UseOwn = "keep ";

    private const int LevelsPerTurn = 10;

    /// <summary>The level that each player has reached before signing in: on the desk computer, on the laptop, and the guest.</summary>
    private const int DeskLevel = 20, LaptopLevel = 3, GuestLevel = 8;

    private const string ServiceHost = "common.invalid";

    /// <summary>The robot's steps in order, each with the computer on which it plays.</summary>
    private static readonly (string Computer, Func<CloudRobot, IEnumerator<Wait>> Play)[] Turns =
    [
        ("desk", static robot => robot.ViewPassphrase()),
        ("laptop", static robot => robot.JoinOnLaptop()),
        ("desk", static robot => robot.ChooseAfterTip(takesOther: true)),
        ("laptop", static robot => robot.ChooseAfterTip(takesOther: false)),
        ("laptop", static robot => robot.CheckNoQuestion()),
        ("tablet", static robot => robot.GetPassphrase(GuestLevel)),
        ("laptop", static robot => robot.SignInGuest()),
        ("laptop", static robot => robot.SignOutGuest()),
        ("laptop", static robot => robot.CheckOwnGame()),
    ];

    private GameService? service;
    private string passphrase = "";
    private int nextTurn;

    /// <summary>Draws nothing if a test runs only one of the robot's steps, because nobody watches then.</summary>
    protected override bool SkipsDrawing => part != "";

    public override bool PlaysNextDay => part == "" && nextTurn < Turns.Length;
    public override string GetDataFolder(string folder) => part == "" ? Path.Combine(folder, Turns[nextTurn].Computer) : folder;

    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static int NewestLevel => Player.LevelData.CurrentAbsUnlockLevel;
    private static bool IsChoicePending => Saves.HasPendingChoice || CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog;

    /// <summary>Whether the text names a step that the robot can run alone.</summary>
    public static bool HasPart(string part) =>
        part == PrintWords || part.StartsWith(UseOther, StringComparison.Ordinal) || part.StartsWith(UseOwn, StringComparison.Ordinal);

    public override string OpenService()
    {
        service ??= new(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), Now = static () => Stage.Clock.UtcNow });
        Stage.Web.Serve(ServiceHost, service.Send);
        return $"http://{ServiceHost}";
    }

    protected override IEnumerator<Wait> Play() => part switch
    {
        "" => PlayTurn(),
        PrintWords => PrintPassphrase(),
        _ => SignInAndChoose(takesOther: part.StartsWith(UseOther, StringComparison.Ordinal)),
    };

    private IEnumerator<Wait> PrintPassphrase()
    {
        yield return Wait.For(GetPassphrase(DeskLevel));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        StaticUI.Instance.ShowSetting(false, true);
        yield return Wait.For(PlayLevels(1));
        Print(passphrase);
    }

    /// <summary>Signs in and chooses a saved game. If the game was killed before the choice, continues with the choice.</summary>
    private IEnumerator<Wait> SignInAndChoose(bool takesOther)
    {
        passphrase = part[UseOther.Length..];
        yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login && Stage.World.FindDeep("Play") is not null));
        yield return Wait.Seconds(1);
        Print("title");
        if (Social.FBUserID == "") yield return Wait.For(EnterPassphrase("Mine"));
        else
        {
            // The game was killed after signing in. If the player hadn't chosen a saved game yet, the game must offer the choice again.
            yield return Wait.For(Expect("the service's answer",
                static () => IsChoicePending || (Player.PlayerData.FbLoginGiftClaimed && Saves.LastSyncData is not null && !Saves.HasPendingRequests)));
            Print(IsChoicePending ? "asked again" : "settled");
            if (!IsChoicePending) yield return Wait.Seconds(float.MaxValue);
        }
        yield return Wait.For(OpenComparison());
        yield return Wait.For(Expect("the comparison of the saved games", static () => ShownDialog is ChooseSyncDataDialog));
        Print("asked");
        yield return Wait.For(TapByName(takesOther ? "UseWeb" : "UseLocal"));
        yield return Wait.For(Expect("the confirmation", static () => ShownDialog is ChooseSyncDataTipDialog));
        Print("sure");
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the end of the choice", static () => !DataSyncManager.IsChoosing));
        Print("answered");
        yield return Wait.Seconds(float.MaxValue);
    }

    /// <summary>
    /// Opens the dialog that compares the two saved games. If the service takes longer than five seconds to answer, the game shows the gift for
    /// signing in first, and offers the choice between the saved games later.
    /// </summary>
    private IEnumerator<Wait> OpenComparison()
    {
        yield return Wait.For(Expect("the choice or the gift",
            static () => CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog or FBLoginGiftDialog
                || CurrentDialog is null && Saves.HasPendingChoice));
        if (CurrentDialog is FBLoginGiftDialog)
        {
            yield return Wait.For(TapByName("Collect"));
            yield return Wait.For(Expect("the choice after the gift",
                static () => CurrentDialog is TipSyncDataChooseDialog || CurrentDialog is null && Saves.HasPendingChoice));
        }
        if (CurrentDialog is null) Saves.TryOfferChoice();
        if (CurrentDialog is not ChooseSyncDataDialog) yield return Wait.For(TapByName("Compare"));
    }

    private IEnumerator<Wait> PlayTurn()
    {
        var (computer, play) = Turns[nextTurn];
        nextTurn++;
        yield return Wait.For(play(this));
        Print($"{computer}, {Player.FireBaseData.FBUsername}: level {NewestLevel}, "
            + $"{CoinBalance} coins, {Player.SkillData.NormalHintRemainCount} hints");
    }

    /// <summary>Signs in as a player who has reached the given level, and reads the passphrase in the settings.</summary>
    private IEnumerator<Wait> GetPassphrase(int level)
    {
        yield return Wait.For(GoToMapAtLevel(level));
        DialogController.Instance!.ShowDialog(DialogType.FBSignIn);
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Face2"));
        yield return Wait.For(TapByName("SignIn"));
        yield return Wait.For(Expect("the gift for signing in", static () => CurrentDialog is FBLoginGiftDialog));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Collect"));
        yield return Wait.For(Expect("the end of the gift", static () => CurrentDialog is null));
        StaticUI.Instance.ShowSetting(true, false);
        yield return Wait.For(TakeDelayedScreenshot("settings"));
        yield return Wait.For(Tap(StaticUI.Instance.Node.FindDeep("Your computers")!));
        yield return Wait.For(Expect("the passphrase", static () => PassphraseDialog.StoredPassphrase != ""));
        passphrase = PassphraseDialog.StoredPassphrase;
        yield return Wait.For(TakeDelayedScreenshot("words"));
    }

    private IEnumerator<Wait> EnterPassphrase(string answerButton)
    {
        DialogController.Instance!.ShowDialog(DialogType.FBSignIn);
        yield return Wait.For(TakeDelayedScreenshot("sign-in-elsewhere"));
        yield return Wait.For(TapByName("Elsewhere", pause: 1));
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = passphrase;
        yield return Wait.For(TakeDelayedScreenshot("join"));
        yield return Wait.For(TapByName("Join"));
        yield return Wait.For(Expect("the question whose game this is", static () => CurrentDialog is WhoseGameDialog));
        yield return Wait.For(TakeDelayedScreenshot("whose"));
        yield return Wait.For(TapByName(answerButton));
    }

    private IEnumerator<Wait> GoToMapAtLevel(int level)
    {
        yield return Wait.For(EnterNewestLevel());
        TestLevel.Open($"{level}");
        yield return Wait.Seconds(1);
        SkipMapTutorials();
        Player.LevelData.UnlockedMapLevel = level - 1;
        yield return Wait.For(GoToMap());
    }

    private IEnumerator<Wait> PlayLevels(int count)
    {
        var firstLevel = NewestLevel;
        SkipMapTutorials();
        while (NewestLevel < firstLevel + count)
        {
            yield return Wait.For(EnterNewestLevel());
            while (CurrentGame is { } game && !game.IsGameFinish() && game.FindAnUnSolvedAnswer() is { Length: > 0 } word)
            {
                // A dialog can open after the first word. Close it before submitting the others, because it would delay the win.
                yield return Wait.For(PrepareToSwipe());
                game.AnswerCheckQueue(word);
                yield return Wait.Seconds(0.2f);
            }
            yield return Wait.For(FinishLevel(isLast: true));
            // At high speed, a tap can be too early for the win dialog, so repeat it until the next level opens.
            while (NewestLevel < firstLevel + count && CanTapNext) yield return Wait.For(Tap(NextButton!, pause: 1.5f));
        }
        yield return Wait.For(Expect("the service's answer", static () => !Saves.HasPendingRequests));
    }
}
