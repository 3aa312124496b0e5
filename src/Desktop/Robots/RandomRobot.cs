using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Taps, swipes and presses keys at random. Fails if the game gets stuck, or if the player's coins don't match what was earned and spent.
/// </summary>
/// <param name="seconds">How long to play. One minute if empty.</param>
internal sealed class RandomRobot(string seconds) : LevelRobot
{
    /// <summary>If random input hasn't changed anything for this many seconds, the game is stuck.</summary>
    private const float MaxIdleDuration = 240;

    /// <summary>If the player has fewer than 50 coins, the robot adds 300.</summary>
    private const int MinCoins = 50, RefillCoins = 300;

    private readonly float duration = float.TryParse(seconds, CultureInfo.InvariantCulture, out var number) ? number : 60;
    private readonly List<Button> buttons = [];
    private int openedLevels;
    private int refilledCoins;

    /// <summary>The state of the game when <see cref="FailIfStuck"/> was last called. <c>FrontName</c> is the open dialog or the scene.</summary>
    private (int Level, int HiddenLetters, int FoundWords, string? FrontName) lastState;

    /// <summary>The time at which <see cref="lastState"/> last changed, measured by <see cref="Robot.TimeoutClock"/>.</summary>
    private double lastChangeTime;

    private static PropStatisticsData Statistics => Player.PropStatisticsData;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        // The player's saved game may start in a win dialog or with a gift. Continue until a level has opened.
        while (!HasLevelAppeared()) yield return Wait.For(CanTapNext ? Tap(NextButton!) : DoNothing());
        yield return Wait.For(Expect("the coins that are still pending", static () => Player.CurrencyData.PendingBalance == 0));
        var coinsBefore = CoinBalance;
        var earnedBefore = Statistics.Reward.Coins;
        var paidBefore = Statistics.Consume.Coins;
        yield return Wait.For(PlayRandomly());
        yield return Wait.For(Expect("the coins that are still pending", static () => Player.CurrencyData.PendingBalance == 0));
        CheckBalance(coinsBefore + refilledCoins, Statistics.Reward.Coins - earnedBefore, Statistics.Consume.Coins - paidBefore);
        yield return Wait.For(TakeScreenshot("end"));
    }

    private IEnumerator<Wait> PlayRandomly()
    {
        var end = Stage.Clock.RealTime + duration;
        while (Stage.Clock.RealTime < end)
        {
            yield return Wait.For(MakeRandomInput());
            if (CoinBalance < MinCoins)
            {
                Player.CurrencyData.CreditBalance(RefillCoins);
                refilledCoins += RefillCoins;
            }
            FailIfStuck();
        }
    }

    /// <summary>Fails if the player's coins don't match the statistics, in which the game counts earned and spent coins.</summary>
    private void CheckBalance(int startCoins, int earned, int paid)
    {
        var expectedCoins = startCoins + earned - paid;
        if (CoinBalance != expectedCoins) Fail($"{startCoins} coins, {earned} earned and {paid} paid make {expectedCoins}, not {CoinBalance}");
        Print($"{openedLevels} levels, {earned} coins earned, {paid} paid, {CoinBalance} left");
    }

    /// <summary>Chooses a random kind of input. Each number is an upper limit, so the second kind, from 30 to 45, has a probability of 15%.</summary>
    private IEnumerator<Wait> MakeRandomInput() => Stage.Random.Between(0, 100) switch
    {
        < 30 => CanSwipe() ? Swipe(GetSwipePath(CurrentGame!.Wheel, CurrentGame.FindAnUnSolvedAnswer())) : DoNothing(),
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
        var letters = CurrentGame!.Wheel.panLettersList.ConvertAll(static letter => GetScreenPosition(letter.Node));
        letters.Shuffle();
        return letters[..Stage.Random.Between(1, letters.Count + 1)];
    }

    /// <summary>Returns the position of a random button. If something covers the button, the tap hits that instead.</summary>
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
        // Leave out the cells of the crossword. There are so many that other buttons would rarely be chosen.
        if (node is Button { Name: not "Cell" } button) buttons.Add(button);
        foreach (var child in node.Children) AddButtons(child);
    }

    private void FailIfStuck()
    {
        var game = CurrentGame;
        // The state includes the open dialog or the scene, because a change of these also shows that the game isn't stuck.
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
