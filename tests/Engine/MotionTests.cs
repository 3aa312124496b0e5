/*
 * Checks that tweens, sequences, punches, paths and animator clips reach the right values and run
 * their callbacks in order and as often as they should. The constructor adds the node that the
 * tests move, and xunit creates the class anew for each test, so no motion is carried over. Many
 * tests play one frame to start a motion and then frames of a chosen length, which makes the
 * expected value easy to calculate.
 */
namespace Quillet.Tests;

public class MotionTests : StageTest
{
    private readonly Node node;

    public MotionTests() => node = Stage.World.Add(new Node());

    [Fact]
    public void ATweenContinuesOnAnInactiveNodeAndFinishesOnce()
    {
        var arrived = 0;
        node.MoveTo((100, 0), 1).Delay(0.5f).Ease(Ease.Linear).Then(() => arrived++);
        // Only starts the tween, its length doesn't count: 0.5 s of delay and 0.5 s of motion then
        // give exactly half the way, 50.
        PlayFrame();
        PlayFrame(0.5f);
        Assert.Equal(0, node.X);
        node.Active = false;
        PlayFrame(0.5f);
        Assert.Equal(50, node.X, 0.01f);
        // Far longer than the half second that is left. The value must stop at 100, and the frame
        // after it must not call Then again.
        PlayFrame(3);
        PlayFrame();
        Assert.Equal(100, node.X);
        Assert.Equal(1, arrived);
    }

    [Fact]
    public void ATweenStopsWithItsNodeOrWhenKilled()
    {
        var other = Stage.World.Add(new Node());
        other.MoveTo((1, 0), 1).Then(() => Assert.Fail("its target is gone"));
        node.MoveXTo(10, 1).Ease(Ease.Linear);
        PlayFrame();
        other.DestroyNow();
        PlayFrame(0.5f);
        // Without finish the node stays where it is, at 5 after half of the way to 10. With
        // finish, below, it jumps to the end at once.
        node.KillTweens();
        PlayFrame(1);
        Assert.Equal(5, node.X, 0.01f);
        node.MoveXTo(10, 1);
        node.KillTweens(finish: true);
        Assert.Equal(10, node.X);
    }

    [Fact]
    public void ATweenStartedByAFinishedOneContinues()
    {
        var passes = 0;
        StartTween();
        // Finishing calls Then, which starts the next tween. That one must survive this call, or
        // passes would run on to 100.
        node.KillTweens(finish: true);
        Assert.Equal(1, passes);
        PlayFrame();
        PlayFrame(2);
        Assert.Equal(2, passes);

        void StartTween() => node.MoveXTo(10, 1).Then(() =>
        {
            if (++passes < 100) StartTween();
        });
    }

    [Fact]
    public void ASequenceKeepsItsOrderDuringALongFrameAndRepeats()
    {
        var steps = new List<string>();
        new Sequence(node)
            .Append(node.MoveXTo(10, 1).Then(() => steps.Add("there")))
            .Append(() => steps.Add("call"))
            .Append(node.MoveXTo(0, 1).Then(() => steps.Add("back")))
            .Loop(2);
        PlayFrame();
        // One frame covers both rounds of 2 s each, yet each step has to run in its turn.
        PlayFrame(10);
        Assert.Equal(["there", "call", "back", "there", "call", "back"], steps);
        Assert.Equal(0, node.X);
    }

    [Fact]
    public void PathsPassTheirPointsAndPunchesReturnToTheStart()
    {
        Vec2[] points = [(100, 0), (100, 100), (0, 100)];
        foreach (var smooth in new[] { false, true })
        {
            node.Position = Vec2.Zero;
            // The three legs from (0, 0) are equally long, so at an even pace the node passes one
            // point per second, with smoothing as well.
            node.FollowPath(points, 3, smooth).Ease(Ease.Linear);
            PlayFrame();
            foreach (var point in points)
            {
                PlayFrame(1);
                Assert.Equal(0, Vec2.Distance(point, node.Position), 0.01f);
            }
        }
        node.PunchPosition((50, 0), 1);
        node.PunchScale((0.3f, 0.3f), 1);
        // The delay lets the shake begin after both punches of 1 s have ended.
        node.ShakePosition(20, 0.5f).Delay(1.5f);
        PlayFrame();
        PlayFrame(0.1f);
        Assert.NotEqual(points[^1], node.Position);
        PlayFor(3);
        Assert.Equal(0, Vec2.Distance(points[^1], node.Position), 0.01f);
        Assert.Equal(1, node.Scale.X, 0.001f);
    }

    [Fact]
    public void OverlappingPunchesReturnToTheStart()
    {
        // A punch lasts 0.4 s and a new one starts every 0.12 s, so up to four overlap. If one
        // took the displaced value as its rest value, the error would remain at the end.
        foreach (var _ in Enumerable.Range(0, 8))
        {
            node.PunchScale((0.3f, 0.3f), 0.4f, 2);
            node.PunchPosition((10, 0), 0.4f, 2);
            node.PunchRotation(12, 0.4f, 2);
            PlayFor(0.12f);
        }
        PlayFor(1);
        Assert.Equal((Vec2.One, Vec2.Zero, 0), (node.Scale, node.Position, node.Rotation));
        // A value that is set in the meantime becomes the new rest value.
        node.PunchScale((0.3f, 0.3f), 0.4f, 2);
        PlayFor(0.1f);
        node.KillTweens();
        node.Scale = (2, 2);
        node.PunchScale((0.3f, 0.3f), 0.4f, 2);
        PlayFor(1);
        Assert.Equal((2, 2), node.Scale);
    }

    [Fact]
    public void AnimatorPlaysClipsByNameAndByFlag()
    {
        var animator = node.Add<Animator>();
        var events = new List<string>();
        animator.EventRaised += events.Add;
        animator.Add("show", () => new Sequence(node).Append(node.ScaleTo(1, 0.3f)).Insert(0.2f, () => animator.RaiseEvent("half")))
            .Add("On", () => new Sequence(node).Append(node.FadeTo(1, 0.5f)))
            .PlayOnFlag("open", true, "On");
        Assert.Equal(0.3f, animator.GetDuration("show"), 0.001f);
        Assert.Equal(0, animator.GetDuration("hide"));
        Assert.False(animator.Has("hide"));
        node.Scale = (0.5f, 0.5f);
        animator.Add("shrink", () => new Sequence(node).Insert(0, () => node.Scale = Vec2.Zero).Append(node.ScaleTo(1, 1)));
        // Play runs the step at time 0 without waiting for a frame, so the scale is zero right
        // away.
        animator.Play("shrink");
        Assert.Equal(Vec2.Zero, node.Scale);
        animator.Play("show");
        // Past the event at 0.2 s but before the clip's end at 0.3 s, so the flag interrupts a
        // running clip.
        PlayFor(0.25f);
        Assert.Equal(["half"], events);
        animator.SetFlag("open", true);
        Assert.Equal("On", animator.CurrentClip);
    }
}
