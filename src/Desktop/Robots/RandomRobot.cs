using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Taps, swipes and presses keys without any sense for so many seconds, and now and then finds a word. Nothing may fail or lock,
/// and every coin has to be accounted for.
/// </summary>
internal sealed class RandomRobot(string seconds) : LevelRobot
{
    /// <summary>Who plays on like this for so long without any change is locked.</summary>
    private const float LongestStandstill = 240;
    private const int Pocket = 300;

    private readonly List<Button> buttons = [];
    private int levels;
    private (int Level, int Hidden, int Found, string? Room) seen;
    private double seenAt;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        // A win or a gift may have waited.
        while (!HasLevelAppeared()) yield return Wait.For(CanTapNext ? Tap(NextButton!) : Idle());
        yield return Wait.For(Expect("the coins of before", static () => Player.CurrencyData.PendingBalance == 0));
        var (money, counts) = (Player.CurrencyData, Player.PropStatisticsData);
        var (start, earned, paid) = (money.CurrentBalance, counts.Reward.coin, counts.Consume.coin);

        var end = Stage.Clock.RealTime + (float.TryParse(seconds, CultureInfo.InvariantCulture, out var time) ? time : 60);
        while (Stage.Clock.RealTime < end)
        {
            yield return Wait.For(Act());
            if (money.CurrentBalance < 50)
            {
                money.CreditBalance(Pocket);
                start += Pocket;
            }
            Watch();
        }
        yield return Wait.For(Expect("the last coins", () => money.PendingBalance == 0));
        // Each coin is told apart from the balance too, with where it came from or went.
        (earned, paid) = (counts.Reward.coin - earned, counts.Consume.coin - paid);
        if (money.CurrentBalance != start + earned - paid)
            Fail($"{start} coins, {earned} earned and {paid} paid make {start + earned - paid}, not {money.CurrentBalance}");
        Print($"{levels} levels, {earned} coins earned, {paid} paid, {money.CurrentBalance} left");
        yield return Wait.For(TakeScreenshot("end"));
    }

    private IEnumerator<Wait> Act() => Stage.Random.Between(0, 100) switch
    {
        < 30 => CanSwipe() ? Swipe(GetSwipePath(Master!.gamePtr._pan, Master.gamePtr.FindAnUnSolvedAnswer())) : Idle(),
        < 45 => CanSwipe() ? Swipe(Letters()) : Idle(),
        < 75 => Tap(AnyButton()),
        < 85 => Tap(AnyPlace()),
        < 93 => Swipe([AnyPlace(), AnyPlace(), AnyPlace()]),
        < 98 => Press(Key.Escape),
        _ => Press(Key.Enter),
    };

    private static IEnumerator<Wait> Idle()
    {
        yield return Wait.Seconds(0.3f);
    }

    private static Vec2 AnyPlace() => (Stage.Random.Between(0, (int)Stage.Screen.Size.X), Stage.Random.Between(0, (int)Stage.Screen.Size.Y));

    private static List<Vec2> Letters()
    {
        var letters = Master!.gamePtr._pan.panLettersList.ConvertAll(static letter => GetScreenPosition(letter.Node));
        letters.Shuffle();
        return letters[..Stage.Random.Between(1, letters.Count + 1)];
    }

    /// <summary>Also one that is covered: then the tap has to go to what covers it.</summary>
    private Vec2 AnyButton()
    {
        buttons.Clear();
        Collect(Stage.World);
        Collect(Stage.Persistent);
        return buttons.Count == 0 ? AnyPlace() : GetScreenPosition(buttons[Stage.Random.Between(0, buttons.Count)]);
    }

    private void Collect(Node node)
    {
        if (!node.ActiveInHierarchy) return;
        // The squares of the board would outnumber all others.
        if (node is Button { Name: not "Cell" } button) buttons.Add(button);
        foreach (var child in node.Children) Collect(child);
    }

    private void Watch()
    {
        var game = Master?.gamePtr;
        // Who looks around isn't locked either.
        var room = DialogController.instance?.current is { } dialog ? dialog.GetType().Name : Stage.Scenes.Active;
        var now = (Player.LevelData.CurrentAbsLevel, game?.GetUnShowedCells().Count ?? 0, game?.FoundWordsCount() ?? 0, room);
        if (now.CurrentAbsLevel != seen.Level) levels++;
        if (now != seen) (seen, seenAt) = (now, TimeoutClock);
        else if (TimeoutClock - seenAt > LongestStandstill)
            Fail($"level {seen.Level} has stood still; in front: {DialogController.instance?.current?.dialogType}, {Stage.Input.HoveredNode?.Path}");
    }
}
