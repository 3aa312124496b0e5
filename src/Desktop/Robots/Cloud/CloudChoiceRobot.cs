namespace Quillet.Desktop.Robots;

/// <summary>
/// Signs in with a passphrase and chooses one of two saved games, for tests that kill the game during that choice. The robot prints each step. At the
/// end, it waits until the test kills the game.
/// </summary>
/// <param name="part">
/// <see cref="UseOther"/> or <see cref="UseOwn"/> followed by a passphrase. With <see cref="PrintWords"/>, the robot only prints a new passphrase.
/// </param>
internal sealed class CloudChoiceRobot(string part) : SavedGameRobot
{
    /// <summary>The argument with which the robot only requests a passphrase and prints it.</summary>
    public const string PrintWords = "words";

    /// <summary>The beginning of the argument with which the robot takes the other computer's saved game.</summary>
    public const string UseOther = "take ";

    /// <summary>The beginning of the argument with which the robot keeps its own saved game.</summary>
    public const string UseOwn = "keep ";

    /// <summary>The level that the player reaches before requesting a passphrase.</summary>
    private const int Level = 20;

    protected override bool SkipsDrawing => true;

    private static bool IsChoicePending => Saves.HasPendingChoice || CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog;

    /// <summary>Whether the robot accepts this argument.</summary>
    public static bool HasPart(string part) =>
        part == PrintWords || part.StartsWith(UseOther, StringComparison.Ordinal) || part.StartsWith(UseOwn, StringComparison.Ordinal);

    protected override IEnumerator<Wait> Play() => part == PrintWords ? PrintPassphrase() : SignInAndChoose();

    private IEnumerator<Wait> PrintPassphrase()
    {
        yield return Wait.For(GetPassphrase(Level));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        StaticUI.Instance.ShowSetting(show: false, immediate: true);
        yield return Wait.For(PlayLevels(1));
        Print(Passphrase);
    }

    /// <summary>Signs in and chooses a saved game. If the game was killed before the choice, continues with the choice.</summary>
    private IEnumerator<Wait> SignInAndChoose()
    {
        var takesOther = part.StartsWith(UseOther, StringComparison.Ordinal);
        Passphrase = part[(takesOther ? UseOther : UseOwn).Length..];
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
}
