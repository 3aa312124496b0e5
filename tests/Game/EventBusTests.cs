namespace Quillet.Tests;

public class EventBusTests : StageTest
{
    private const string Event = "event";

    private readonly List<string> heard = [];

    [Fact]
    public void PriorityComesFirstAndEachSlotKeepsItsOrder()
    {
        EventDispatcher.TriggerEvent(Event);
        Assert.Empty(EventDispatcher.TheRouter);

        EventDispatcher.AddEventListener(Event, A);
        EventDispatcher.AddEventListener(Event, B, pPriority: true);
        EventDispatcher.AddEventListener(Event, B);
        EventDispatcher.AddEventListener(Event, A);
        AssertHeard("b", "a", "b", "a");

        // The last of equal listeners goes, and only from the slot that is named.
        EventDispatcher.RemoveEventListener(Event, A);
        AssertHeard("b", "a", "b");
        EventDispatcher.RemoveEventListener(Event, A, pPriority: true);
        AssertHeard("b", "a", "b");

        EventDispatcher.RemoveEventListener(Event, A);
        EventDispatcher.RemoveEventListener(Event, B);
        EventDispatcher.RemoveEventListener(Event, B, pPriority: true);
        Assert.Empty(EventDispatcher.TheRouter);
    }

    [Fact]
    public void AListenerThatThrowsIsLoggedAndTheOthersStillRun()
    {
        EventDispatcher.AddEventListener(Event, A);
        EventDispatcher.AddEventListener(Event, Throw);
        EventDispatcher.AddEventListener(Event, B);
        AssertHeard("a", "b");
        Assert.Contains("on purpose", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void WhoIsDestroyedHearsNothing()
    {
        var listener = Stage.World.Add(new Node()).Add<Listener>();
        EventDispatcher.AddEventListener(Event, listener.Hear);
        EventDispatcher.TriggerEvent(Event);
        listener.DestroyNow();
        EventDispatcher.TriggerEvent(Event);
        Assert.Equal(1, listener.Heard);

        EventDispatcher.AddEventListener(Event, A);
        Assert.Equal(A, Assert.Single(EventDispatcher.TheRouter[Event].OfType<Action>()));
    }

    [Fact]
    public void ChangesDuringARaiseReachOnlySlotsThatAreStillToCome()
    {
        EventDispatcher.AddEventListener(Event, SwapNormalListeners, pPriority: true);
        EventDispatcher.AddEventListener(Event, A);
        AssertHeard("swap", "b");

        void AddOneMore()
        {
            heard.Add("add");
            EventDispatcher.AddEventListener(Event, A);
        }
        EventDispatcher.RemoveEventListener(Event, SwapNormalListeners, pPriority: true);
        EventDispatcher.AddEventListener(Event, AddOneMore);
        AssertHeard("b", "add");
        EventDispatcher.RemoveEventListener(Event, AddOneMore);
        AssertHeard("b", "a");
    }

    [Fact]
    public void ArgumentsMustFitExactly()
    {
        var sum = 0L;
        void Add(int number, bool twice) => sum += twice ? 2 * number : number;
        EventDispatcher.AddEventListener<int, bool>(Event, Add);
        EventDispatcher.TriggerEvent(Event, 4, true);
        Assert.Equal(8, sum);

        Assert.Throws<EventException>(() => EventDispatcher.TriggerEvent(Event, 4L, true));
        Assert.Throws<EventException>(() => EventDispatcher.TriggerEvent(Event));
        Assert.Throws<EventException>(() => EventDispatcher.AddEventListener(Event, A));
        Assert.Throws<EventException>(() => EventDispatcher.RemoveEventListener(Event, A));
        EventDispatcher.TriggerEvent(Event, 1, false);
        Assert.Equal(9, sum);
    }

    [Fact]
    public void ACleanupLeavesWhatIsPermanent()
    {
        EventDispatcher.AddEventListener("other", A);
        EventDispatcher.AddEventListener(Event, A);
        EventDispatcher.AddEventListener("another", A);
        EventDispatcher.MarkAsPermanent(Event);
        EventDispatcher.Cleanup();
        Assert.Equal([Event], EventDispatcher.TheRouter.Keys);
        AssertHeard("a");
    }

    [Fact]
    public void TheNextGameHearsNothingOfTheLast()
    {
        EventDispatcher.AddEventListener(Event, A);
        Restart();
        AssertHeard();
    }

    private sealed class Listener : Component
    {
        public int Heard { get; private set; }

        public void Hear() => Heard++;
    }

    private void A() => heard.Add("a");
    private void B() => heard.Add("b");
    private static void Throw() => throw new InvalidOperationException("on purpose");

    private void SwapNormalListeners()
    {
        heard.Add("swap");
        EventDispatcher.RemoveEventListener(Event, A);
        EventDispatcher.AddEventListener(Event, B);
    }

    private void AssertHeard(params string[] expected)
    {
        heard.Clear();
        EventDispatcher.TriggerEvent(Event);
        Assert.Equal(expected, heard);
    }
}
