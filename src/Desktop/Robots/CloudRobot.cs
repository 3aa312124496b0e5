using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays on two computers in turn, a desk and a laptop, which share a service. It connects them with the passphrase of five words, compares
/// the two saved games, chooses one, and plays ten levels on each side. Then another player signs in on the laptop with a passphrase of
/// their own, and signs out again.
/// </summary>
/// <param name="part">
/// Plays only one part, for tests that kill the game meanwhile: <see cref="PrintWords"/>, or <see cref="UseOther"/> or <see cref="UseOwn"/> with
/// the passphrase behind it.
/// </param>
internal sealed class CloudRobot(string part) : SocialRobot
{
    /// <summary>Gets a passphrase from the service, and prints it.</summary>
    public const string PrintWords = "words";

    /// <summary>Enters the passphrase that follows, and takes the other saved game or keeps its own. It prints each step, and waits in the end.</summary>
    public const string UseOther = "take ", UseOwn = "keep ";

    private const int LevelsPerTurn = 10;

    /// <summary>The newest levels of the desk, the laptop and the guest when they sign in.</summary>
    private const int DeskLevel = 20, LaptopLevel = 3, GuestLevel = 8;

    private const string Host = "common.invalid";

    private static readonly (string Computer, string Step)[] turns =
    [
        ("desk", "words"), ("laptop", "join"), ("desk", "take"), ("laptop", "keep"), ("laptop", "rest"),
        ("tablet", "others"), ("laptop", "guest"), ("laptop", "leave"), ("laptop", "back"),
    ];

    private GameService? service;
    private string passphrase = "";
    private int turn;

    /// <summary>Nobody watches while only a part is played.</summary>
    protected override bool SkipsDrawing => part != "";

    public override bool PlaysNextDay => part == "" && turn < turns.Length;
    public override string GetDataFolder(string data) => part == "" ? Path.Combine(data, turns[turn].Computer) : data;

    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static int NewestLevel => Player.LevelData.CurrentAbsUnlockLevel;
    private static bool IsChoicePending => Saves.HasPendingChoice || CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog;

    public override string OpenService()
    {
        service ??= new(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), Now = static () => Stage.Clock.UtcNow });
        Stage.Web.Serve(Host, service.Send);
        return $"http://{Host}";
    }

    protected override IEnumerator<Wait> Play() =>
        part switch { "" => PlayTurn(), PrintWords => PrintPassphrase(), _ => SignInAndChoose(part.StartsWith(UseOther, StringComparison.Ordinal)) };

    private IEnumerator<Wait> PrintPassphrase()
    {
        yield return Wait.For(GetPassphrase(DeskLevel));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        StaticUI.Instance.ShowSetting(false, true);
        yield return Wait.For(PlayLevels(1));
        Print(passphrase);
    }

    /// <summary>Signs in and chooses a saved game. If the game was killed before, it continues wherever that was.</summary>
    private IEnumerator<Wait> SignInAndChoose(bool takesOther)
    {
        passphrase = part[UseOther.Length..];
        yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login && Stage.World.FindDeep("Play") is not null));
        yield return Wait.Seconds(1);
        Print("title");
        if (Social.FBUserID == "") yield return Wait.For(EnterPassphrase("Mine"));
        else
        {
            // The player is signed in already, because the game was killed later. The choice is offered again unless it was made.
            yield return Wait.For(Expect("the service's answer",
                static () => IsChoicePending || (Player.PlayerData.FbLoginGiftClaimed && Saves.LastSyncData is not null && !Saves.HasPendingRequests)));
            Print(IsChoicePending ? "asked again" : "settled");
            if (!IsChoicePending) yield return Wait.Seconds(float.MaxValue);
        }
        yield return Wait.For(OpenComparison());
        yield return Wait.For(Expect("both records", static () => CurrentDialog is ChooseSyncDataDialog { isAnimPlaying: false }));
        Print("asked");
        yield return Wait.For(TapByName(takesOther ? "UseWeb" : "UseLocal"));
        yield return Wait.For(Expect("a question", static () => CurrentDialog is ChooseSyncDataTipDialog { isAnimPlaying: false }));
        Print("sure");
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the end of the choice", static () => !DataSyncManager.IsChoosing));
        Print("answered");
        yield return Wait.Seconds(float.MaxValue);
    }

    /// <summary>
    /// Opens the comparison of the saved games after signing in. If the service takes longer than five seconds to answer, the gift for signing
    /// in comes first, and the choice is offered later.
    /// </summary>
    private IEnumerator<Wait> OpenComparison()
    {
        yield return Wait.For(Expect("an offer",
            static () => CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog or FBLoginGiftDialog
                || CurrentDialog is null && Saves.HasPendingChoice));
        if (CurrentDialog is FBLoginGiftDialog)
        {
            yield return Wait.For(TapByName("Collect"));
            yield return Wait.For(Expect("an offer after the gift",
                static () => CurrentDialog is TipSyncDataChooseDialog || CurrentDialog is null && Saves.HasPendingChoice));
        }
        if (CurrentDialog is null) Saves.TryOfferChoice();
        if (CurrentDialog is not ChooseSyncDataDialog) yield return Wait.For(TapByName("Compare"));
    }

    private IEnumerator<Wait> PlayTurn()
    {
        var (computer, step) = turns[turn++];
        yield return Wait.For(step switch
        {
            "words" => ViewPassphrase(),
            "join" => JoinOnLaptop(),
            "take" => ChooseAfterTip(ChooseSavedGame(takesOther: true)),
            "keep" => ChooseAfterTip(ChooseSavedGame(takesOther: false)),
            "others" => GetPassphrase(GuestLevel),
            "guest" => SignInGuest(),
            "leave" => SignOutGuest(),
            "back" => CheckOwnGame(),
            _ => CheckNoQuestion(),
        });
        Print($"{computer}, {Player.FireBaseData.FBUsername}: level {NewestLevel}, "
            + $"{Player.CurrencyData.CurrentBalance} coins, {Player.SkillData.NormalHintRemainCount} hints");
    }

    private IEnumerator<Wait> ViewPassphrase()
    {
        yield return Wait.For(GetPassphrase(DeskLevel));
        yield return Wait.For(TapByName("Renew"));
        yield return Wait.For(TakeDelayedScreenshot("new-words"));
        for (var open = 0; open < 2; open++)
        {
            yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1);
        }
        StaticUI.Instance.ShowSetting(false, true);
        foreach (var dialogType in new[] { DialogType.SyncFbFullTipDialog, DialogType.UpLoadDataType })
        {
            DialogController.Instance!.ShowDialog(dialogType);
            yield return Wait.For(TakeDelayedScreenshot($"{dialogType}"));
            CurrentDialog!.Close();
            yield return Wait.Seconds(1);
        }
        yield return Wait.For(PlayLevels(1));
    }

    /// <summary>Signs in as a player on that level, and reads the passphrase in the settings.</summary>
    private IEnumerator<Wait> GetPassphrase(int level)
    {
        yield return Wait.For(StartAtLevel(level));
        DialogController.Instance!.ShowDialog(DialogType.FBSignIn);
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Face2"));
        yield return Wait.For(TapByName("SignIn"));
        yield return Wait.For(Expect("the coins", static () => CurrentDialog is FBLoginGiftDialog));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Collect"));
        yield return Wait.For(Expect("their end", static () => CurrentDialog is null));
        StaticUI.Instance.ShowSetting(true, false);
        yield return Wait.For(TakeDelayedScreenshot("settings"));
        yield return Wait.For(Tap(StaticUI.Instance.Node.FindDeep("Your computers")!));
        yield return Wait.For(Expect("the words", static () => PassphraseDialog.StoredPassphrase != ""));
        passphrase = PassphraseDialog.StoredPassphrase;
        yield return Wait.For(TakeDelayedScreenshot("words"));
    }

    private IEnumerator<Wait> EnterPassphrase(string answerButton)
    {
        DialogController.Instance!.ShowDialog(DialogType.FBSignIn);
        yield return Wait.For(TakeDelayedScreenshot("sign-in-elsewhere"));
        yield return Wait.For(TapByName("Elsewhere"));
        yield return Wait.Seconds(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = passphrase;
        yield return Wait.For(TakeDelayedScreenshot("join"));
        yield return Wait.For(TapByName("Join"));
        yield return Wait.For(Expect("the question whose game this is", static () => CurrentDialog is WhoseGameDialog));
        yield return Wait.For(TakeDelayedScreenshot("whose"));
        yield return Wait.For(TapByName(answerButton));
    }

    /// <summary>Signs in another player, for whom the game then restarts.</summary>
    private IEnumerator<Wait> SignInGuest()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(SignOut());
        yield return Wait.For(EnterPassphrase("Theirs"));
        yield return Wait.For(Expect("another window", static () => Stage.IsQuitting));
    }

    private IEnumerator<Wait> SignOutGuest()
    {
        yield return Wait.For(Expect("the guest's own game", static () => Stage.Scenes.Active == SceneNames.Login && NewestLevel == GuestLevel));
        yield return Wait.For(TakeDelayedScreenshot("guest"));
        yield return Wait.For(SignOut());
    }

    private IEnumerator<Wait> CheckOwnGame()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(TakeDelayedScreenshot("back"));
        if (NewestLevel <= GuestLevel) Fail($"the laptop's own game stands at level {NewestLevel}");
    }

    private IEnumerator<Wait> SignOut()
    {
        // An offer may open on the map.
        yield return Wait.For(ClosePopups());
        StaticUI.Instance.ShowSetting(true, false);
        yield return Wait.For(TakeDelayedScreenshot("signed-in"));
        yield return Wait.For(Tap(StaticUI.Instance.Node.FindDeep("Sign out")!));
        if (Stage.IsQuitting) yield break;
        StaticUI.Instance.ShowSetting(false, true);
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> JoinOnLaptop()
    {
        yield return Wait.For(StartAtLevel(LaptopLevel));
        yield return Wait.For(EnterPassphrase("Mine"));
        yield return Wait.For(OpenComparison());
        yield return Wait.For(ChooseSavedGame(takesOther: true));
        if (NewestLevel != DeskLevel + 1) Fail($"the laptop stands at level {NewestLevel}");
        yield return Wait.For(PlayLevels(LevelsPerTurn));
    }

    /// <summary>
    /// Waits for the tip that the other computer is ahead, and then makes the choice. The tip opens at the title, or on the map if the service
    /// answers later.
    /// </summary>
    private IEnumerator<Wait> ChooseAfterTip(IEnumerator<Wait> choice)
    {
        yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login));
        yield return Wait.For(Expect("the service's answer", static () => Saves.HasPendingChoice));
        yield return Wait.Seconds(3);
        if (CurrentDialog is null) yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        yield return Wait.For(Expect("the tip", static () => CurrentDialog is TipSyncDataChooseDialog));
        yield return Wait.For(TakeDelayedScreenshot("tip"));
        yield return Wait.For(TapByName("Compare"));
        yield return Wait.For(choice);
        yield return Wait.For(PlayLevels(LevelsPerTurn));
    }

    private IEnumerator<Wait> ChooseSavedGame(bool takesOther)
    {
        yield return Wait.For(Expect("both records", static () => CurrentDialog is ChooseSyncDataDialog));
        yield return Wait.For(TakeDelayedScreenshot("comparison"));
        yield return Wait.For(TapByName(takesOther ? "UseWeb" : "UseLocal"));
        yield return Wait.For(Expect("a question", static () => CurrentDialog is ChooseSyncDataTipDialog));
        yield return Wait.For(TakeDelayedScreenshot("confirmation"));
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the end of the choice", static () => !DataSyncManager.IsChoosing && CurrentDialog is null));
        if (!takesOther) yield break;
        yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login));
        yield return Wait.For(TakeDelayedScreenshot("title"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        yield return Wait.For(Expect("the map",
            static () => Stage.World.FindDeep<MapSidebar>() is not null && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.For(TakeDelayedScreenshot("map"));
    }

    /// <summary>Checks that the saved game which the player has declined isn't offered again.</summary>
    private IEnumerator<Wait> CheckNoQuestion()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(PlayLevels(2));
        if (Saves.HasPendingChoice || CurrentDialog is TipSyncDataChooseDialog) Fail("the player is asked about the same record again");
    }

    private IEnumerator<Wait> StartAtLevel(int level)
    {
        yield return Wait.For(EnterNewestLevel());
        TestLevel.Open($"{level}");
        yield return Wait.Seconds(1);
        SkipMapGuides();
        Player.LevelData.UnlockedMapLevel = level - 1;
        yield return Wait.For(GoToMap());
    }

    private IEnumerator<Wait> PlayLevels(int count)
    {
        var from = NewestLevel;
        SkipMapGuides();
        while (NewestLevel < from + count)
        {
            yield return Wait.For(EnterNewestLevel());
            while (Master?.gamePtr is { } game && !game.IsGameFinish() && game.FindAnUnSolvedAnswer() is not "" and var word)
            {
                // A dialog can open after the first word, and would delay the win.
                yield return Wait.For(PrepareToSwipe());
                game.AnswerCheckQueue(word);
                yield return Wait.Seconds(0.2f);
            }
            yield return Wait.For(FinishLevel(last: true));
            // At high speed a tap can come too early for the win dialog, so it is repeated.
            while (NewestLevel < from + count && CanTapNext)
            {
                yield return Wait.For(Tap(NextButton!));
                yield return Wait.Seconds(1.5f);
            }
        }
        yield return Wait.For(Expect("the service's answer", static () => !Saves.HasPendingRequests));
    }
}
