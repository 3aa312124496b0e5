namespace Quillet.Tests;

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

    /// <summary>One character for each frame: what was called in it.</summary>
    [Theory]
    [InlineData(1, 0.4f, "0010", "three frames are just over one interval")]
    [InlineData(1, 0.5f, "0010", "landing exactly on the end is not yet past it, and must not swallow the call")]
    [InlineData(3, 0.5f, "0010101000", "each of the cycles comes")]
    [InlineData(2, 3f, "110", "a long frame calls once, the next ones make up for it")]
    [InlineData(uint.MaxValue, 0.4f, "001010010", "what is over goes into the next cycle")]
    public void CallsComeInTheirFrames(uint loops, float frame, string expected, string why)
    {
        TimersManager.SetTimer(owner, 1, loops, Call);
        var seen = "";
        for (var i = 0; i < expected.Length; i++)
        {
            calls = 0;
            PlayFrame(frame);
            seen += calls;
        }
        Assert.True(expected == seen, $"{why}: {seen}");
        Assert.Equal(loops == uint.MaxValue, TimersManager.IsTimerActive(Call));
    }

    [Fact]
    public void SettingACallbackAgainRestartsItsTimer()
    {
        TimersManager.SetTimer(owner, 1, Call);
        PlayFrame(0.9f);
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
    public void ATimerStandsStillOrGoes(string why, int expected)
    {
        TimersManager.SetTimer(owner, 1, Call);
        PlayFrame(0.9f);
        if (why == "destroyed owner") owner.DestroyNow();
        if (why == "cleared") TimersManager.ClearTimer(Call);
        if (why == "paused timer") TimersManager.SetPaused(Call, true);
        if (why.Contains("window")) Stage.SetPaused(true);
        if (why == "window back")
        {
            PlayFrame(5);
            Assert.Equal(0, calls);
            Stage.SetPaused(false);
        }
        PlayFrame(0.2f);
        Assert.Equal(expected, calls);
    }

    [Fact]
    public void ACallbackThatThrowsTakesNothingFromTheOthers()
    {
        TimersManager.SetTimer(owner, 1, 2, Throw);
        TimersManager.SetTimer(owner, 1, 2, Call);
        for (var i = 0; i < 4; i++) PlayFrame(1);
        Assert.Equal(2, calls);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
    }

    [Fact]
    public void ACallbackMaySetItselfAgain()
    {
        void Again()
        {
            calls++;
            TimersManager.SetTimer(owner, 1, Again);
        }
        TimersManager.SetTimer(owner, 1, Again);
        for (var i = 0; i < 6; i++) PlayFrame(0.7f);
        Assert.Equal(3, calls);
    }

    [Fact]
    public void AScheduledCallDiesWithItsComponent()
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
    public void NoDelayIsTheNextFrame(float delay)
    {
        Game.Timer.Schedule(timers, delay, Call);
        Loom.QueueOnMainThread(Call, delay);
        Assert.Equal(0, calls);
        PlayFrame();
        Assert.Equal(2, calls);
    }

    [Theory]
    [InlineData(90061, "1d:1h")]
    [InlineData(3725, "1:02:05")]
    [InlineData(0, "0:00:00")]
    public void ACountDownReads(int seconds, string text) => Assert.Equal(text, new CountDownTime(seconds).ToString());

    private void Call() => calls++;
    private static void Throw() => throw new InvalidOperationException("on purpose");
}
