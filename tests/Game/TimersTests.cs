/*
 * Checks when timers call back by playing frames of a chosen length and counting the calls. The
 * constructor adds a TimersManager to the persistent part of the stage and an owner node to the
 * world; the tests then set timers whose callbacks raise calls. A timer calls only once its time
 * is past the interval, not when it lands on it. xUnit builds a new object for each case, so the
 * count starts at zero.
 */
namespace Quillet.Tests;

/// <summary>Timers that call back after an interval, once or repeatedly.</summary>
public class TimersTests : StageTest
{
    private readonly TimersManager timers;
    private readonly Node owner;
    private int calls;

    public TimersTests()
    {
        timers = Stage.Persistent.Add<TimersManager>();
        owner = Stage.World.Add(new Node());
    }

    /// <param name="expected">For each frame the number of calls in it.</param>
    /// <param name="reason">Explains the case if it fails.</param>
    [Theory]
    [InlineData(1, 0.4f, "0010", "three frames are just over one interval")]
    [InlineData(1, 0.5f, "0010", "landing exactly on the end is not yet past it, and must not swallow the call")]
    [InlineData(3, 0.5f, "0010101000", "each of the cycles calls once")]
    [InlineData(2, 3f, "110", "a long frame calls once, the next ones make up for it")]
    [InlineData(uint.MaxValue, 0.4f, "001010010", "the time past the end of a cycle counts for the next one")]
    public void TimersCallInTheRightFrames(uint loops, float frame, string expected, string reason)
    {
        // Time past the end of a cycle is carried over: with endless frames of 0.4 the third call
        // comes in frame 8, at 3.2 seconds. Starting from zero after each call would put it in
        // frame 9.
        TimersManager.SetTimer(owner, 1, loops, Call);
        var callsByFrame = "";
        for (var i = 0; i < expected.Length; i++)
        {
            calls = 0;
            PlayFrame(frame);
            callsByFrame += calls;
        }
        Assert.True(expected == callsByFrame, $"{reason}: {callsByFrame}");
        Assert.Equal(loops == uint.MaxValue, TimersManager.IsTimerActive(Call));
    }

    [Fact]
    public void SettingACallbackAgainRestartsItsTimer()
    {
        TimersManager.SetTimer(owner, 1, Call);
        PlayFrame(0.9f);
        // Drops the 0.9 seconds already counted. Otherwise the call would come in the next frame,
        // at 1.8.
        TimersManager.SetTimer(owner, 1, Call);
        PlayFrame(0.9f);
        Assert.Equal(0, calls);
        PlayFrame(0.9f);
        PlayFrame(0.9f);
        Assert.Equal(1, calls);
    }

    [Theory]
    [InlineData("destroyed owner", 0)]
    [InlineData("cleared", 0)]
    [InlineData("minimised window", 0)]
    [InlineData("window back", 1)]
    [InlineData("paused timer", 0)]
    public void TimersStopWithTheirOwnerTheWindowOrWhenPaused(string state, int expectedCalls)
    {
        TimersManager.SetTimer(owner, 1, Call);
        PlayFrame(0.9f);
        if (state == "destroyed owner") owner.DestroyNow();
        if (state == "cleared") TimersManager.ClearTimer(Call);
        if (state == "paused timer") TimersManager.SetPaused(Call, true);
        if (state.Contains("window")) Stage.SetPaused(true);
        if (state == "window back")
        {
            // Five intervals pass while paused, so time counted here would show as a call.
            PlayFrame(5);
            Assert.Equal(0, calls);
            Stage.SetPaused(false);
        }
        PlayFrame(0.2f);
        Assert.Equal(expectedCalls, calls);
    }

    [Fact]
    public void ExceptionInACallbackDoesNotStopOtherTimers()
    {
        TimersManager.SetTimer(owner, 1, 2, Throw);
        TimersManager.SetTimer(owner, 1, 2, Call);
        // Landing on 1 does not call, so the calls come in frames 2 and 3, and frame 4 shows that
        // none follows. A throw uses up a loop like a normal call, hence two errors.
        for (var i = 0; i < 4; i++) PlayFrame(1);
        Assert.Equal(2, calls);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
    }

    [Fact]
    public void CallbackCanRestartItsTimer()
    {
        void CallAndRestart()
        {
            calls++;
            // Restarting begins at zero: two frames, or 1.4 seconds, per call make three calls in
            // six frames. Carrying the rest over would make four.
            TimersManager.SetTimer(owner, 1, CallAndRestart);
        }
        TimersManager.SetTimer(owner, 1, CallAndRestart);
        for (var i = 0; i < 6; i++) PlayFrame(0.7f);
        Assert.Equal(3, calls);
    }

    [Fact]
    public void ScheduledCallIsDroppedWithAnInactiveComponent()
    {
        Game.Timer.Schedule(timers, 1, Call);
        Game.Timer.Schedule(owner.Add<ConsoleManager>(), 1, Call);
        owner.Active = false;
        PlayFor(1.1f);
        Assert.Equal(1, calls);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void CallWithoutADelayRunsInTheNextFrame(float delay)
    {
        Game.Timer.Schedule(timers, delay, Call);
        Loom.QueueOnMainThread(Call, delay);
        Assert.Equal(0, calls);
        PlayFrame();
        Assert.Equal(2, calls);
    }

    /// <summary>
    /// 90061 seconds are 1 day, 1 hour, 1 minute and 1 second; from a day on, minutes and seconds
    /// are left out.
    /// </summary>
    [Theory]
    [InlineData(90061, "1d:1h")]
    [InlineData(3725, "1:02:05")]
    [InlineData(0, "0:00:00")]
    public void CountdownIsFormatted(int seconds, string text) => Assert.Equal(text, new CountDownTime(seconds).ToString());

    private void Call() => calls++;
    private static void Throw() => throw new InvalidOperationException("on purpose");
}
