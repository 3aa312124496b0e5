/*
 * Checks when nodes, components, scene handlers and coroutines are called, and that an exception
 * in one of them leaves the others running. CallbackLog adds a line in each lifecycle callback, so
 * a test changes a node, plays frames and compares the lines. Exceptions thrown on purpose arrive
 * in Errors, where the tests look for their message before they clear the list.
 */
namespace Quillet.Tests;

public class LifecycleTests : StageTest
{
    [Fact]
    public void ComponentCallbacksRunInOrder()
    {
        // The node is inactive when it gets its component and enters the world, so even "create"
        // waits for the first activation.
        var node = new Node { Active = false };
        var events = node.Add<CallbackLog>().Lines;
        Stage.World.Add(node);
        PlayFrame();
        Assert.Empty(events);

        node.Active = true;
        Assert.Equal(["create", "enable"], events);
        PlayFrame();
        PlayFrame();
        // Switching off and on again gives "disable" and "enable" but no second "start", which
        // comes once, ahead of the first update.
        node.Active = false;
        node.Active = true;
        PlayFrame();
        node.Destroy();
        // Destroy only marks the node. It exists until the frame ends, unlike after DestroyNow.
        Assert.True(node.Exists());
        Stage.EndFrame();
        Assert.False(node.Exists());
        Assert.Equal(
            [
                "create", "enable", "start", "update", "late update", "update", "late update", "disable",
                "enable", "update", "late update", "disable", "destroy",
            ],
            events);
    }

    [Fact]
    public void DestroyNowDestroysTheNodeAndItsChildrenAtOnce()
    {
        var node = Stage.World.Add(new Node { Children = [new Node("child")] });
        var child = node.Find("child")!;
        var callbacks = child.Add<CallbackLog>();
        node.DestroyNow();
        Assert.False(node.Exists() || child.Exists() || callbacks.Exists());
        // No frame was played, so "start" and "update" are missing, but "disable" still comes
        // before "destroy".
        Assert.Equal(["create", "enable", "disable", "destroy"], callbacks.Lines);
        Assert.Null(Stage.World.Find("Node/child"));
    }

    [Fact]
    public void AnExceptionInOneComponentDoesntStopOthers()
    {
        var node = Stage.World.Add(new Node());
        // Added ahead of the log. The other way round, the log could have had its update before
        // the exception, which would prove nothing.
        node.Add<FaultyComponent>();
        var callbacks = node.Add<CallbackLog>();
        PlayFrame();
        Assert.Contains("update", callbacks.Lines);
        Assert.Single(Errors);
        Assert.Contains("on purpose", Errors[0]);
        Errors.Clear();
    }

    [Fact]
    public void AnExceptionInOneSceneHandlerDoesntStopOthers()
    {
        var events = "";
        Stage.Scenes.Register("Some", static () => new Node());
        // Subscribed first on purpose: a plain call of the event would end at this exception and
        // never reach the handler below.
        Stage.Scenes.Loaded += static (_, _) => throw new InvalidOperationException("on purpose");
        Stage.Scenes.Loaded += (name, _) => events += name;
        Stage.Scenes.Load("Some");
        PlayFor(1);
        Assert.Equal("Some", events);
        Assert.Contains("on purpose", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void CoroutinesRunToTheirFirstWaitAtOnce()
    {
        var owner = Stage.World.Add(new Node());
        var events = new List<string>();
        IEnumerator<Wait> Inner()
        {
            events.Add("inner");
            yield return Wait.Frame;
            events.Add("inner end");
        }
        IEnumerator<Wait> Outer()
        {
            events.Add("outer");
            yield return Wait.For(Inner());
            events.Add("outer on");
            yield return Wait.Seconds(0.5f);
            events.Add("outer end");
        }
        var routine = owner.StartCoroutine(Outer());
        // No frame has passed yet. Outer ran up to its wait for Inner, and Inner up to its own
        // first wait.
        Assert.Equal(["outer", "inner"], events);
        PlayFrame(0.1f);
        PlayFrame(0.1f);
        Assert.Equal(["outer", "inner", "inner end", "outer on"], events);
        PlayFor(0.6f);
        Assert.Equal("outer end", events[^1]);
        Assert.True(routine.IsDone);
    }

    [Theory]
    [InlineData("deactivate")]
    [InlineData("destroy")]
    [InlineData("stop")]
    public void ACoroutineStopsWithItsOwnerAndRunsItsFinallyBlock(string how)
    {
        // The coroutine belongs to the child, while two of the cases change the parent, so the
        // state of a parent has to reach it.
        var owner = Stage.World.Add(new Node { Children = [new Node("below")] });
        var ended = false;
        IEnumerator<Wait> Flow()
        {
            // This wait can't run out during the test, so only stopping the coroutine can set the
            // flag.
            try { yield return Wait.Seconds(1000); }
            finally { ended = true; }
        }
        var routine = owner.Find("below")!.StartCoroutine(Flow());
        PlayFrame();
        Assert.False(ended);
        if (how == "deactivate") owner.Active = false;
        else if (how == "destroy") owner.DestroyNow();
        else routine.Stop();
        // No frame is played before this check: the finally block has to run within the call that
        // stops the coroutine.
        Assert.True(ended);
    }

    [Fact]
    public void AnExceptionInAWaitConditionOnlyStopsItsOwnCoroutine()
    {
        var owner = Stage.World.Add(new Node());
        var events = "";
        IEnumerator<Wait> Flow(Func<bool> condition)
        {
            yield return Wait.Frame;
            yield return Wait.Until(condition);
            events += "on";
        }
        var frames = 0;
        // The counter rises with each evaluation: false at 1 and 2, an exception at 3. The second
        // coroutine goes on once this one is done.
        var broken = owner.StartCoroutine(Flow(() => ++frames > 2 ? throw new InvalidOperationException("on purpose") : false));
        owner.StartCoroutine(Flow(() => frames > 3 || broken.IsDone));
        PlayFor(0.2f);
        Assert.True(broken.IsDone);
        Assert.Equal("on", events);
        Assert.Contains("on purpose", Assert.Single(Errors));
        Errors.Clear();
    }

    private sealed class CallbackLog : Component
    {
        /// <summary>
        /// Remains readable after the component is destroyed, which the tests rely on.
        /// </summary>
        public List<string> Lines { get; } = [];
        protected override void OnCreate() => Lines.Add("create");
        protected override void OnEnable() => Lines.Add("enable");
        protected override void OnStart() => Lines.Add("start");
        protected override void OnUpdate() => Lines.Add("update");
        protected override void OnLateUpdate() => Lines.Add("late update");
        protected override void OnDisable() => Lines.Add("disable");
        protected override void OnDestroy() => Lines.Add("destroy");
    }

    private sealed class FaultyComponent : Component
    {
        protected override void OnStart() => throw new InvalidOperationException("on purpose");
    }
}
