using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Sits at a desk and at a laptop in turn, which share a service: five words, the two records side by side, a choice, and ten levels on
/// each side. Then somebody else comes to the laptop with words of their own, and goes again. With <c>--service</c> they meet at that one.
/// </summary>
/// <param name="part">
/// For whoever kills the game meanwhile, at a service of their own, only one part of that: <see cref="Words"/>, or the answer with those words.
/// </param>
internal sealed class CloudRobot(string part) : SocialRobot
{
    /// <summary>Draws the words, and tells them.</summary>
    public const string Words = "words";
    /// <summary>Enters the words behind it, and takes the other record or keeps its own. It tells each step, and waits in the end.</summary>
    public const string UseOther = "take ", UseOwn = "keep ";

    private const int Levels = 10, Ahead = 20, Behind = 3, Guest = 8;
    private const string Host = "common.invalid";

    private static readonly (string At, string What)[] turns =
    [
        ("desk", "words"), ("laptop", "join"), ("desk", "take"), ("laptop", "keep"), ("laptop", "rest"),
        ("tablet", "others"), ("laptop", "guest"), ("laptop", "leave"), ("laptop", "back"),
    ];

    private GameService? service;
    private string words = "";
    private int turn;

    /// <summary>Nobody looks on.</summary>
    protected override bool SkipsDrawing => part != "";
    public override bool PlaysNextDay => part == "" && turn < turns.Length;
    public override string GetDataFolder(string data) => part == "" ? Path.Combine(data, turns[turn].At) : data;

    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static int Newest => Player.LevelData.CurrentAbsUnlockLevel;
    private static bool IsAsked => Saves.HasPendingChoice || CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog;

    public override string OpenService()
    {
        service ??= new(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), Now = static () => Stage.Clock.UtcNow });
        Stage.Web.Serve(Host, service.Send);
        return $"http://{Host}";
    }

    protected override IEnumerator<Wait> Play() =>
        part switch { "" => TakeTurn(), Words => TellWords(), _ => Decide(part.StartsWith(UseOther, StringComparison.Ordinal)) };

    private IEnumerator<Wait> TellWords()
    {
        yield return Wait.For(GetWords(Ahead));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        StaticUI.Instance.ShowSetting(false, true);
        yield return Wait.For(PlayLevels(1));
        Print(words);
    }

    /// <summary>However far it had come when it was killed.</summary>
    private IEnumerator<Wait> Decide(bool take)
    {
        words = part[UseOther.Length..];
        yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login && Stage.World.FindDeep("Play") is not null));
        yield return Wait.Seconds(1);
        Print("title");
        if (Social.FBUserID == "") yield return Wait.For(EnterWords("Mine"));
        else
        {
            // Whoever was killed while they signed in is asked as then.
            yield return Wait.For(Expect("the service's answer",
                static () => IsAsked || (Player.PlayerData.FbLoginGiftClaimed && Saves.LastSyncData is not null && !Saves.HasPendingRequests)));
            Print(IsAsked ? "asked again" : "settled");
            if (!IsAsked) yield return Wait.Seconds(float.MaxValue);
        }
        yield return Wait.For(MeetOffer());
        yield return Wait.For(Expect("both records", static () => CurrentDialog is ChooseSyncDataDialog { isAnimPlaying: false }));
        Print("asked");
        yield return Wait.For(TapByName(take ? "UseWeb" : "UseLocal"));
        yield return Wait.For(Expect("a question", static () => CurrentDialog is ChooseSyncDataTipDialog { isAnimPlaying: false }));
        Print("sure");
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the end of the choice", static () => !DataSyncManager.IsChoosing));
        Print("answered");
        yield return Wait.Seconds(float.MaxValue);
    }

    /// <summary>
    /// After signing in. An answer that takes longer than five seconds lets the gift for that go first, and waits for the next occasion.
    /// </summary>
    private IEnumerator<Wait> MeetOffer()
    {
        yield return Wait.For(Expect("an offer",
            static () => CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog or FBLoginGiftDialog || CurrentDialog is null && Saves.HasPendingChoice));
        if (CurrentDialog is FBLoginGiftDialog)
        {
            yield return Wait.For(TapByName("Collect"));
            yield return Wait.For(Expect("an offer after the gift", static () => CurrentDialog is TipSyncDataChooseDialog || CurrentDialog is null && Saves.HasPendingChoice));
        }
        if (CurrentDialog is null) Saves.TryOfferChoice();
        if (CurrentDialog is not ChooseSyncDataDialog) yield return Wait.For(TapByName("Compare"));
    }

    private IEnumerator<Wait> TakeTurn()
    {
        var (at, what) = turns[turn++];
        yield return Wait.For(what switch
        {
            "words" => SeeWords(),
            "join" => Join(),
            "take" => Meet(Compare(take: true)),
            "keep" => Meet(Compare(take: false)),
            "others" => GetWords(Guest),
            "guest" => LetIn(),
            "leave" => Leave(),
            "back" => Back(),
            _ => Rest(),
        });
        Print($"{at}, {Player.FireBaseData.FBUsername}: level {Newest}, "
            + $"{Player.CurrencyData.CurrentBalance} coins, {Player.SkillData.NormalHintRemainCount} hints");
    }

    private IEnumerator<Wait> SeeWords()
    {
        yield return Wait.For(GetWords(Ahead));
        yield return Wait.For(TapByName("Renew"));
        yield return Wait.For(TakeDelayedScreenshot("new-words"));
        for (var open = 0; open < 2; open++)
        {
            yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1);
        }
        StaticUI.Instance.ShowSetting(false, true);
        foreach (var rare in new[] { DialogType.SyncFbFullTipDialog, DialogType.UpLoadDataType })
        {
            DialogController.instance!.ShowDialog(rare);
            yield return Wait.For(TakeDelayedScreenshot($"{rare}"));
            CurrentDialog!.Close();
            yield return Wait.Seconds(1);
        }
        yield return Wait.For(PlayLevels(1));
    }

    /// <summary>Signs in on that level, and reads the words.</summary>
    private IEnumerator<Wait> GetWords(int level)
    {
        yield return Wait.For(Stand(level));
        DialogController.instance!.ShowDialog(DialogType.FBSignIn);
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
        yield return Wait.For(Expect("the words", static () => PassWordsDialog.StoredPassphrase != ""));
        words = PassWordsDialog.StoredPassphrase;
        yield return Wait.For(TakeDelayedScreenshot("words"));
    }

    private IEnumerator<Wait> EnterWords(string whose)
    {
        DialogController.instance!.ShowDialog(DialogType.FBSignIn);
        yield return Wait.For(TakeDelayedScreenshot("sign-in-elsewhere"));
        yield return Wait.For(TapByName("Elsewhere"));
        yield return Wait.Seconds(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = words;
        yield return Wait.For(TakeDelayedScreenshot("join"));
        yield return Wait.For(TapByName("Join"));
        yield return Wait.For(Expect("the question whose game this is", static () => CurrentDialog is WhoseGameDialog));
        yield return Wait.For(TakeDelayedScreenshot("whose"));
        yield return Wait.For(TapByName(whose));
    }

    /// <summary>Somebody else enters words. The window opens again for them.</summary>
    private IEnumerator<Wait> LetIn()
    {
        yield return Wait.For(EnterLevel());
        yield return Wait.For(SignOut());
        yield return Wait.For(EnterWords("Theirs"));
        yield return Wait.For(Expect("another window", static () => Stage.IsQuitting));
    }

    private IEnumerator<Wait> Leave()
    {
        yield return Wait.For(Expect("the guest's own game", static () => Stage.Scenes.Active == SceneNames.Login && Newest == Guest));
        yield return Wait.For(TakeDelayedScreenshot("guest"));
        yield return Wait.For(SignOut());
    }

    private IEnumerator<Wait> Back()
    {
        yield return Wait.For(EnterLevel());
        yield return Wait.For(TakeDelayedScreenshot("back"));
        if (Newest <= Guest) Fail($"the laptop's own game stands at level {Newest}");
    }

    private IEnumerator<Wait> SignOut()
    {
        // An offer may meet whoever has just come.
        yield return Wait.For(ClosePopups());
        StaticUI.Instance.ShowSetting(true, false);
        yield return Wait.For(TakeDelayedScreenshot("signed-in"));
        yield return Wait.For(Tap(StaticUI.Instance.Node.FindDeep("Sign out")!));
        if (Stage.IsQuitting) yield break;
        StaticUI.Instance.ShowSetting(false, true);
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> Join()
    {
        yield return Wait.For(Stand(Behind));
        yield return Wait.For(EnterWords("Mine"));
        yield return Wait.For(MeetOffer());
        yield return Wait.For(Compare(take: true));
        if (Newest != Ahead + 1) Fail($"the laptop stands at level {Newest}");
        yield return Wait.For(PlayLevels(Levels));
    }

    /// <summary>The player is told that the other computer is ahead: at the title, or on the map if the answer came later.</summary>
    private IEnumerator<Wait> Meet(IEnumerator<Wait> choice)
    {
        yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login));
        yield return Wait.For(Expect("the service's answer", static () => Saves.HasPendingChoice));
        yield return Wait.Seconds(3);
        if (CurrentDialog is null) yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        yield return Wait.For(Expect("the tip", static () => CurrentDialog is TipSyncDataChooseDialog));
        yield return Wait.For(TakeDelayedScreenshot("tip"));
        yield return Wait.For(TapByName("Compare"));
        yield return Wait.For(choice);
        yield return Wait.For(PlayLevels(Levels));
    }

    private IEnumerator<Wait> Compare(bool take)
    {
        yield return Wait.For(Expect("both records", static () => CurrentDialog is ChooseSyncDataDialog));
        yield return Wait.For(TakeDelayedScreenshot("comparison"));
        yield return Wait.For(TapByName(take ? "UseWeb" : "UseLocal"));
        yield return Wait.For(Expect("a question", static () => CurrentDialog is ChooseSyncDataTipDialog));
        yield return Wait.For(TakeDelayedScreenshot("confirmation"));
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the end of the choice", static () => !DataSyncManager.IsChoosing && CurrentDialog is null));
        if (!take) yield break;
        yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login));
        yield return Wait.For(TakeDelayedScreenshot("title"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        yield return Wait.For(Expect("the map", static () => Stage.World.FindDeep<MapSidebar>() is not null && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.For(TakeDelayedScreenshot("map"));
    }

    /// <summary>The record that was declined isn't offered again.</summary>
    private IEnumerator<Wait> Rest()
    {
        yield return Wait.For(EnterLevel());
        yield return Wait.For(PlayLevels(2));
        if (Saves.HasPendingChoice || CurrentDialog is TipSyncDataChooseDialog) Fail("the player is asked about the same record again");
    }

    private IEnumerator<Wait> Stand(int level)
    {
        yield return Wait.For(EnterLevel());
        TestLevel.Open($"{level}");
        yield return Wait.Seconds(1);
        SkipMapGuides();
        Player.LevelData.UnlockedMapLevel = level - 1;
        yield return Wait.For(ToMap());
    }

    private IEnumerator<Wait> PlayLevels(int count)
    {
        var from = Newest;
        SkipMapGuides();
        while (Newest < from + count)
        {
            yield return Wait.For(EnterLevel());
            while (Master?.gamePtr is { } game && !game.IsGameFinish() && game.FindAnUnSolvedAnswer() is not "" and var word)
            {
                // A question can come up behind the first word, and holds the win.
                yield return Wait.For(PrepareToSwipe());
                game.AnswerCheckQueue(word);
                yield return Wait.Seconds(0.2f);
            }
            yield return Wait.For(FinishLevel(last: true));
            // At high speed a touch can come before the card has come to rest.
            while (Newest < from + count && CanTapNext)
            {
                yield return Wait.For(Tap(NextButton!));
                yield return Wait.Seconds(1.5f);
            }
        }
        yield return Wait.For(Expect("the service's answer", static () => !Saves.HasPendingRequests));
    }
}
