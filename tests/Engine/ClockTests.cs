/*
 * Runs the stage's clock by hand and checks what depends on it: scaled game time beside unscaled
 * UTC and server time, and the focus events that a long gap or a long lack of input must cause.
 * The focus tests put a FocusLog on a node, let time pass with SkipAhead or one very long frame,
 * and compare its joined events. Two further tests cover repeatable random numbers and number
 * formats.
 */
using System.Globalization;

namespace Quillet.Tests;

public class ClockTests : StageTest
{
    [Fact]
    public void GameTimeIsScaledAndTheTimeOfDayIsNot()
    {
        var clock = Stage.Clock;
        var start = clock.UtcNow;
        clock.ServerNow = start.AddHours(1);
        clock.Scale = 0.5f;
        PlayFor(4);
        Assert.Equal(2, clock.Time, 0.001);
        Assert.Equal(4, (clock.UtcNow - start).TotalSeconds, 0.001);

        // Server time was set 3600 s ahead and isn't scaled either, so the 4 s played make it
        // 3604.
        Assert.Equal(3604, (clock.ServerNow - start).TotalSeconds, 0.001);
    }

    /// <summary>When the computer sleeps or its clock is changed, a focused window gets no focus event. The game has to notice it by itself.</summary>
    [Theory]
    [InlineData(-7200, true, "away, back after -7200 s")]
    [InlineData(30, true, "")]
    [InlineData(3600, true, "away, back after 3600 s")]
    [InlineData(3600, false, "away, back after 3605 s")]
    public void LongFrameGapCountsAsLostFocus(int seconds, bool isFocused, string expected)
    {
        var focusLog = Stage.World.Add(new Node("Player")).AddComponent(new FocusLog());
        PlayFor(1);
        if (!isFocused)
        {
            Stage.SetFocused(false);
            PlayFor(5);
        }
        var server = Stage.Clock.ServerNow;
        Stage.Clock.SkipAhead(TimeSpan.FromSeconds(seconds));
        // Focus returns before the next frame, so the log counts the 5 s played without focus plus
        // the 3600 s skipped: 3605.
        if (!isFocused) Stage.SetFocused(true);
        PlayFrame();
        PlayFor(1);
        Assert.Equal(expected, string.Join(", ", focusLog.Events));
        Assert.Equal(seconds + 1, (Stage.Clock.ServerNow - server).TotalSeconds, 0.1);
    }

    /// <summary>The player may leave the computer while the game keeps the focus.</summary>
    [Theory]
    [InlineData(500, "")]
    [InlineData(30000, "away, back after 30000 s")]
    public void LongTimeWithoutInputCountsAsLostFocus(int seconds, string expected)
    {
        var focusLog = Stage.World.Add(new Node("Player")).AddComponent(new FocusLog());
        Stage.Input.Move((5, 5));
        PlayFrame();
        PlayFrame(seconds);
        // The same position again is no input, so the log stays empty. Only the move to (6, 5)
        // ends the absence.
        Stage.Input.Move((5, 5));
        PlayFrame();
        Assert.Empty(focusLog.Events);
        Stage.Input.Move((6, 5));
        PlayFor(1);
        Assert.Equal(expected, string.Join(", ", focusLog.Events));
    }

    private sealed class FocusLog : Component
    {
        /// <summary>
        /// Unscaled time of the latest focus event, from which the next "back" line gets its
        /// seconds.
        /// </summary>
        private DateTimeOffset lastChange;

        public List<string> Events { get; } = [];

        protected override void OnFocus(bool focused)
        {
            Events.Add(focused ? $"back after {(Stage.Clock.UtcNow - lastChange).TotalSeconds:0} s" : "away");
            lastChange = Stage.Clock.UtcNow;
        }
    }

    [Fact]
    public void TheSameSeedGivesTheSameRandomNumbers()
    {
        static int[] Draw(RandomSource chance) => [.. Enumerable.Range(0, 20).Select(_ => chance.Between(0, 1000))];
        Assert.Equal(Draw(new RandomSource(7)), Draw(new RandomSource(7)));
        Assert.NotEqual(Draw(new RandomSource(7)), Draw(new RandomSource(8)));
    }

    [Fact]
    public void NumberFormatsDontDependOnTheCulture()
    {
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        // The restart has to undo the culture set above, which would print 1,5.
        Restart();
        Assert.Equal("1.5", $"{1.5}");
        var other = "";
        var thread = new Thread(() => other = $"{1.5}");
        // UnsafeStart doesn't pass on the caller's execution context, and the current culture with
        // it, so the thread shows the default culture for new threads.
        thread.UnsafeStart();
        thread.Join();
        Assert.Equal("1.5", other);
    }
}
