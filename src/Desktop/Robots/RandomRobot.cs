namespace Quillet.Desktop.Robots;

/// <summary>
/// Taps, swipes and presses keys at random. Fails if the game gets stuck, or if the player's coins don't match what was earned and spent.
/// </summary>
/// <param name="duration">How long to play, in seconds.</param>
internal sealed class RandomRobot(float duration) : LevelRobot
{
    /// <summary>If random input hasn't changed anything for this many seconds, the game is stuck.</summary>
    private const float MaxIdleDuration = 240;

    /// <summary>If the player has fewer coins than this, the robot adds some.</summary>
    private const int MinCoins = 50;

    private const int RefillCoins = 300;

    private readonly List<Button> buttons = [];
    private int openedLevels;
    private int refilledCoins;

    private readonly IdleTimer idleTimer = new();
    private int lastLevel;

    private static PropStatisticsData Statistics => Player.PropStatisticsData;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        // The player's saved game may start in a win dialog or with a gift. Continue until a level has opened.
        while (!HasLevelAppeared()) yield return Wait.For(CanTapNext ? Tap(NextButton!) : Pause());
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
            CountOpenedLevels();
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
        < 30 => CanSwipe() ? Swipe(GetSwipePath(CurrentGame!.Wheel, CurrentGame.FindAnUnSolvedAnswer())) : Pause(),
        < 45 => CanSwipe() ? Swipe(PickLetterPositions()) : Pause(),
        < 75 => Tap(PickButtonPosition()),
        < 85 => Tap(PickPosition()),
        < 93 => Swipe([PickPosition(), PickPosition(), PickPosition()]),
        < 98 => Press(Key.Escape),
        _ => Press(Key.Enter),
    };

    private static IEnumerator<Wait> Pause()
    {
        yield return Wait.Seconds(0.3f);
    }

    private static Vec2 PickPosition() => (Stage.Random.Between(0, (int)Stage.Screen.Size.X), Stage.Random.Between(0, (int)Stage.Screen.Size.Y));

    private static List<Vec2> PickLetterPositions()
    {
        var letters = CurrentGame!.Wheel.panLettersList.ConvertAll(static letter => GetScreenPosition(letter.Node));
        letters.Shuffle();
        return letters[..Stage.Random.Between(1, letters.Count + 1)];
    }

    /// <summary>Returns the position of a random button. If something covers the button, the tap hits that instead.</summary>
    private Vec2 PickButtonPosition()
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

    private void CountOpenedLevels()
    {
        var level = Player.LevelData.CurrentAbsLevel;
        if (level != lastLevel) openedLevels++;
        lastLevel = level;
    }

    private void FailIfStuck()
    {
        var level = Player.LevelData.CurrentAbsLevel;
        var frontName = CurrentDialog?.GetType().Name ?? Stage.Scenes.Active;
        idleTimer.Update((level, CurrentGame?.GetUnShowedCells().Count, CurrentGame?.FoundWordsCount(), frontName), TimeoutClock);
        if (idleTimer.GetIdleDuration(TimeoutClock) > MaxIdleDuration)
            Fail($"level {level} has stood still; in front: {CurrentDialog?.dialogType}, {Stage.Input.HoveredNode?.Path}");
    }
}
