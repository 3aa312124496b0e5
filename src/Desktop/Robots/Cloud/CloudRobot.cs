using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests a saved game that is shared by two computers, "desk" and "laptop". The player signs in on both with the same passphrase, chooses one of the
/// two saved games, and plays on. Then a guest signs in on the laptop.
/// </summary>
internal sealed class CloudRobot : SavedGameRobot
{
    private const int LevelsPerTurn = 10;

    // The level that the player has reached on each computer before signing in, and the level of the guest.
    private const int DeskLevel = 20;
    private const int LaptopLevel = 3;
    private const int GuestLevel = 8;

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
    private int nextTurn;

    public override bool PlaysNextDay => nextTurn < Turns.Length;
    public override string GetDataFolder(string folder) => Path.Combine(folder, Turns[nextTurn].Computer);

    public override string OpenService()
    {
        service ??= new(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), Now = static () => Stage.Clock.UtcNow });
        Stage.Web.Serve(ServiceHost, service.Send);
        return $"http://{ServiceHost}";
    }

    protected override IEnumerator<Wait> Play()
    {
        var (computer, play) = Turns[nextTurn];
        nextTurn++;
        yield return Wait.For(play(this));
        Print($"{computer}, {Player.FireBaseData.FBUsername}: level {NewestLevel}, "
            + $"{CoinBalance} coins, {Player.SkillData.NormalHintRemainCount} hints");
    }

    /// <summary>Signs in for the first time, and lets the game create a new passphrase.</summary>
    private IEnumerator<Wait> ViewPassphrase()
    {
        yield return Wait.For(GetPassphrase(DeskLevel));
        yield return Wait.For(TapByName("Renew"));
        yield return Wait.For(TakeDelayedScreenshot("new-words"));
        // Close the new passphrase, and the dialog below it.
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        StaticUI.Instance.ShowSetting(show: false, immediate: true);
        yield return Wait.For(ViewRareDialogs());
        yield return Wait.For(PlayLevels(1));
    }

    /// <summary>Takes screenshots of two dialogs about saved games that the robot would otherwise not see.</summary>
    private IEnumerator<Wait> ViewRareDialogs()
    {
        foreach (var dialogType in new[] { DialogType.SyncFbFullTipDialog, DialogType.UpLoadDataType })
        {
            DialogController.Instance!.ShowDialog(dialogType);
            yield return Wait.For(TakeDelayedScreenshot($"{dialogType}"));
            CurrentDialog!.Close();
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Signs in with the passphrase of the first computer, and takes the saved game from there.</summary>
    private IEnumerator<Wait> JoinOnLaptop()
    {
        yield return Wait.For(GoToMapAtLevel(LaptopLevel));
        yield return Wait.For(EnterPassphrase("Mine"));
        yield return Wait.For(OpenComparison());
        yield return Wait.For(ChooseSavedGame(takesOther: true));
        if (NewestLevel != DeskLevel + 1) Fail($"the laptop stands at level {NewestLevel}");
        yield return Wait.For(PlayLevels(LevelsPerTurn));
    }

    /// <summary>
    /// Waits for the message that the other computer is ahead, chooses one of the two saved games, and plays some levels. The message opens on the
    /// title screen, or on the map if the service answers later.
    /// </summary>
    private IEnumerator<Wait> ChooseAfterTip(bool takesOther)
    {
        yield return Wait.For(ExpectScene(SceneNames.Login));
        yield return Wait.For(Expect("the service's answer", static () => Saves.HasPendingChoice));
        yield return Wait.Seconds(3);
        if (CurrentDialog is null) yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        yield return Wait.For(Expect("the tip that the other computer is ahead", static () => CurrentDialog is TipSyncDataChooseDialog));
        yield return Wait.For(TakeDelayedScreenshot("tip"));
        yield return Wait.For(TapByName("Compare"));
        yield return Wait.For(ChooseSavedGame(takesOther));
        yield return Wait.For(PlayLevels(LevelsPerTurn));
    }

    private IEnumerator<Wait> ChooseSavedGame(bool takesOther)
    {
        yield return Wait.For(Expect("the comparison of the saved games", static () => CurrentDialog is ChooseSyncDataDialog));
        yield return Wait.For(TakeDelayedScreenshot("comparison"));
        yield return Wait.For(TapByName(takesOther ? "UseWeb" : "UseLocal"));
        yield return Wait.For(Expect("the confirmation", static () => CurrentDialog is ChooseSyncDataTipDialog));
        yield return Wait.For(TakeDelayedScreenshot("confirmation"));
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the end of the choice", static () => !DataSyncManager.IsChoosing && CurrentDialog is null));
        if (!takesOther) yield break;
        yield return Wait.For(ExpectScene(SceneNames.Login));
        yield return Wait.For(TakeDelayedScreenshot("title"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        yield return Wait.For(Expect("the map",
            static () => Stage.World.FindDeep<MapSidebar>() is not null && !IsCurtainClosed));
        yield return Wait.For(TakeDelayedScreenshot("map"));
    }

    /// <summary>Checks that the game doesn't offer a saved game again after the player has declined it.</summary>
    private IEnumerator<Wait> CheckNoQuestion()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(PlayLevels(2));
        if (Saves.HasPendingChoice || CurrentDialog is TipSyncDataChooseDialog) Fail("the game offers the declined saved game again");
    }

    /// <summary>Signs in as another player. The game then restarts with that player's data.</summary>
    private IEnumerator<Wait> SignInGuest()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(SignOut());
        yield return Wait.For(EnterPassphrase("Theirs"));
        yield return Wait.For(Expect("the restart for the other player", static () => Stage.IsQuitting));
    }

    private IEnumerator<Wait> SignOutGuest()
    {
        yield return Wait.For(Expect("the guest's own game", static () => Stage.Scenes.Active == SceneNames.Login && NewestLevel == GuestLevel));
        yield return Wait.For(TakeDelayedScreenshot("guest"));
        yield return Wait.For(SignOut());
    }

    private IEnumerator<Wait> SignOut()
    {
        // A special offer may have opened on the map, and would cover the settings.
        yield return Wait.For(ClosePopups());
        StaticUI.Instance.ShowSetting(show: true, immediate: false);
        yield return Wait.For(TakeDelayedScreenshot("signed-in"));
        yield return Wait.For(Tap(StaticUI.Instance.Node.FindDeep("Sign out")!));
        if (Stage.IsQuitting) yield break;
        StaticUI.Instance.ShowSetting(show: false, immediate: true);
        yield return Wait.Seconds(1);
    }

    /// <summary>Checks that the player's own game is back after the guest has signed out.</summary>
    private IEnumerator<Wait> CheckOwnGame()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(TakeDelayedScreenshot("back"));
        if (NewestLevel <= GuestLevel) Fail($"the laptop's own game stands at level {NewestLevel}");
    }
}
