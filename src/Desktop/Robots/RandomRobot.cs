using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Taps, swipes and presses keys at random for some seconds, and now and then finds a word. Nothing may fail or get stuck, and the balance has
/// to match the earned and spent coins.
/// </summary>
internal sealed class RandomRobot(string seconds) : LevelRobot
{
    /// <summary>The game is stuck if random input has changed nothing for this many seconds.</summary>
    private const float MaxIdleDuration = 240;

    /// <summary>The coins that the player gets when few are left.</summary>
    private const int RefillCoins = 300;

    private readonly List<Button> buttons = [];
    private int openedLevels;

    /// <summary>What <see cref="FailIfStuck"/> has seen last, and since when that is unchanged.</summary>
    private (int Level, int HiddenLetters, int FoundWords, string? FrontName) lastState;

    private double lastChangeTime;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        // The game may continue with a win or a gift from before.
        while (!HasLevelAppeared()) yield return Wait.For(CanTapNext ? Tap(NextButton!) : DoNothing());
        yield return Wait.For(Expect("the coins that are still pending", static () => Player.CurrencyData.PendingBalance == 0));
        var currency = Player.CurrencyData;
        var statistics = Player.PropStatisticsData;
        var startCoins = currency.CurrentBalance;
        var earnedBefore = statistics.Reward.Coins;
        var paidBefore = statistics.Consume.Coins;

        var end = Stage.Clock.RealTime + (float.TryParse(seconds, CultureInfo.InvariantCulture, out var time) ? time : 60);
        while (Stage.Clock.RealTime < end)
        {
            yield return Wait.For(MakeRandomInput());
            if (currency.CurrentBalance < 50)
            {
                currency.CreditBalance(RefillCoins);
                startCoins += RefillCoins;
            }
            FailIfStuck();
        }
        yield return Wait.For(Expect("the coins that are still pending", () => currency.PendingBalance == 0));
        // The statistics count earned and spent coins independently of the balance.
        var earned = statistics.Reward.Coins - earnedBefore;
        var paid = statistics.Consume.Coins - paidBefore;
        if (currency.CurrentBalance != startCoins + earned - paid)
            Fail($"{startCoins} coins, {earned} earned and {paid} paid make {startCoins + earned - paid}, not {currency.CurrentBalance}");
        Print($"{openedLevels} levels, {earned} coins earned, {paid} paid, {currency.CurrentBalance} left");
        yield return Wait.For(TakeScreenshot("end"));
    }

    private IEnumerator<Wait> MakeRandomInput() => Stage.Random.Between(0, 100) switch
    {
        < 30 => CanSwipe() ? Swipe(GetSwipePath(Master!.gamePtr.Wheel, Master.gamePtr.FindAnUnSolvedAnswer())) : DoNothing(),
        < 45 => CanSwipe() ? Swipe(PickLetters()) : DoNothing(),
        < 75 => Tap(PickButton()),
        < 85 => Tap(PickPosition()),
        < 93 => Swipe([PickPosition(), PickPosition(), PickPosition()]),
        < 98 => Press(Key.Escape),
        _ => Press(Key.Enter),
    };

    private static IEnumerator<Wait> DoNothing()
    {
        yield return Wait.Seconds(0.3f);
    }

    private static Vec2 PickPosition() => (Stage.Random.Between(0, (int)Stage.Screen.Size.X), Stage.Random.Between(0, (int)Stage.Screen.Size.Y));

    private static List<Vec2> PickLetters()
    {
        var letters = Master!.gamePtr.Wheel.panLettersList.ConvertAll(static letter => GetScreenPosition(letter.Node));
        letters.Shuffle();
        return letters[..Stage.Random.Between(1, letters.Count + 1)];
    }

    /// <summary>Returns the position of a random button. It may be covered; then the tap hits what covers it.</summary>
    private Vec2 PickButton()
    {
        buttons.Clear();
        AddButtons(Stage.World);
        AddButtons(Stage.Persistent);
        return buttons.Count == 0 ? PickPosition() : GetScreenPosition(buttons[Stage.Random.Between(0, buttons.Count)]);
    }

    private void AddButtons(Node node)
    {
        if (!node.ActiveInHierarchy) return;
        // Leaves out the board's cells, which would outnumber all other buttons.
        if (node is Button { Name: not "Cell" } button) buttons.Add(button);
        foreach (var child in node.Children) AddButtons(child);
    }

    private void FailIfStuck()
    {
        var game = Master?.gamePtr;
        // A change of the dialog or scene also shows that the game isn't stuck.
        var frontName = CurrentDialog is { } dialog ? dialog.GetType().Name : Stage.Scenes.Active;
        var state = (Player.LevelData.CurrentAbsLevel, game?.GetUnShowedCells().Count ?? 0, game?.FoundWordsCount() ?? 0, frontName);
        if (state.CurrentAbsLevel != lastState.Level) openedLevels++;
        if (state != lastState)
        {
            lastState = state;
            lastChangeTime = TimeoutClock;
        }
        else if (TimeoutClock - lastChangeTime > MaxIdleDuration)
            Fail($"level {lastState.Level} has stood still; in front: {CurrentDialog?.dialogType}, {Stage.Input.HoveredNode?.Path}");
    }
}
