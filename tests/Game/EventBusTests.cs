/*
 * Checks the global event dispatcher with tiny listeners that each add their name to the shared
 * list "calls". Most tests register some of them, then let AssertCalls raise the event once and
 * compare the recorded names, including their order. Listeners with priority, exceptions, changes
 * made while an event runs, typed arguments, cleanup and restarts are covered. Several tests also
 * read the dispatcher's router directly, because a stale entry there wouldn't show up in the
 * calls.
 */
namespace Quillet.Tests;

/// <summary>Listeners of the global events, see <see cref="EventDispatcher"/>.</summary>
public class EventBusTests : StageTest
{
    private const string Event = "event";

    /// <summary>Names of the listeners that were called, in order.</summary>
    private readonly List<string> calls = [];

    [Fact]
    public void ListenersWithPriorityRunFirstAndOthersInOrder()
    {
        // Raising an event that has no listeners neither throws nor leaves an entry in the router.
        EventDispatcher.TriggerEvent(Event);
        Assert.Empty(EventDispatcher.TheRouter);

        EventDispatcher.AddEventListener(Event, A);
        EventDispatcher.AddEventListener(Event, B, hasPriority: true);
        EventDispatcher.AddEventListener(Event, B);
        EventDispatcher.AddEventListener(Event, A);
        // B runs first because of its priority, although A was registered earlier. The other three
        // keep their order, and a listener registered twice is called twice.
        AssertCalls("b", "a", "b", "a");

        // Of equal listeners the last one is removed, and only from the list with the given priority.
        EventDispatcher.RemoveEventListener(Event, A);
        // Had the first A been removed instead of the last, the result would be "b", "b", "a".
        AssertCalls("b", "a", "b");
        // A isn't in the list with priority, so this changes nothing and doesn't throw.
        EventDispatcher.RemoveEventListener(Event, A, hasPriority: true);
        AssertCalls("b", "a", "b");

        EventDispatcher.RemoveEventListener(Event, A);
        EventDispatcher.RemoveEventListener(Event, B);
        EventDispatcher.RemoveEventListener(Event, B, hasPriority: true);
        // The event's entry goes with its last listener, so no empty list stays behind.
        Assert.Empty(EventDispatcher.TheRouter);
    }

    [Fact]
    public void ExceptionInAListenerIsLoggedAndTheOthersStillRun()
    {
        EventDispatcher.AddEventListener(Event, A);
        EventDispatcher.AddEventListener(Event, Throw);
        EventDispatcher.AddEventListener(Event, B);
        AssertCalls("a", "b");
        Assert.Contains("on purpose", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void DestroyedComponentsAreNotCalled()
    {
        var listener = Stage.World.Add(new Node()).Add<Listener>();
        EventDispatcher.AddEventListener(Event, listener.OnEvent);
        EventDispatcher.TriggerEvent(Event);
        // The component is destroyed but its listener isn't removed, so the dispatcher itself has
        // to skip it in the second call.
        listener.DestroyNow();
        EventDispatcher.TriggerEvent(Event);
        Assert.Equal(1, listener.CallCount);

        EventDispatcher.AddEventListener(Event, A);
        // Just A is left, so the listener of the destroyed component was dropped from the list,
        // not merely skipped.
        Assert.Equal(A, Assert.Single(EventDispatcher.TheRouter[Event].OfType<Action>()));
    }

    [Fact]
    public void ListenersChangedDuringAnEventAffectOnlyPrioritiesThatHaveNotRun()
    {
        EventDispatcher.AddEventListener(Event, SwapNormalListeners, hasPriority: true);
        EventDispatcher.AddEventListener(Event, A);
        // The swap runs in the list with priority, before the normal list is read. That is why B
        // is called in the same event, and A isn't.
        AssertCalls("swap", "b");

        void AddOneMore()
        {
            calls.Add("add");
            EventDispatcher.AddEventListener(Event, A);
        }
        EventDispatcher.RemoveEventListener(Event, SwapNormalListeners, hasPriority: true);
        EventDispatcher.AddEventListener(Event, AddOneMore);
        // AddOneMore extends the list that is running, so the new A has to wait for the next
        // event.
        AssertCalls("b", "add");
        EventDispatcher.RemoveEventListener(Event, AddOneMore);
        AssertCalls("b", "a");
    }

    [Fact]
    public void ArgumentTypesMustMatchExactly()
    {
        var sum = 0L;
        void Add(int number, bool twice) => sum += twice ? 2 * number : number;
        EventDispatcher.AddEventListener<int, bool>(Event, Add);
        EventDispatcher.TriggerEvent(Event, 4, true);
        Assert.Equal(8, sum);

        // The type arguments are inferred from the values: 4L makes this an event with long and
        // bool, which doesn't match int and bool.
        Assert.Throws<EventException>(() => EventDispatcher.TriggerEvent(Event, 4L, true));
        Assert.Throws<EventException>(() => EventDispatcher.TriggerEvent(Event));
        Assert.Throws<EventException>(() => EventDispatcher.AddEventListener(Event, A));
        Assert.Throws<EventException>(() => EventDispatcher.RemoveEventListener(Event, A));
        // The refused calls left the listener in place: 8 + 1 = 9.
        EventDispatcher.TriggerEvent(Event, 1, false);
        Assert.Equal(9, sum);
    }

    [Fact]
    public void CleanupKeepsPermanentEvents()
    {
        EventDispatcher.AddEventListener("other", A);
        EventDispatcher.AddEventListener(Event, A);
        EventDispatcher.AddEventListener("another", A);
        EventDispatcher.MarkAsPermanent(Event);
        EventDispatcher.Cleanup();
        Assert.Equal([Event], EventDispatcher.TheRouter.Keys);
        AssertCalls("a");
    }

    [Fact]
    public void ListenersDoNotSurviveARestart()
    {
        EventDispatcher.AddEventListener(Event, A);
        Restart();
        AssertCalls();
    }

    private sealed class Listener : Component
    {
        public int CallCount { get; private set; }

        public void OnEvent() => CallCount++;
    }

    private void A() => calls.Add("a");
    private void B() => calls.Add("b");
    private static void Throw() => throw new InvalidOperationException("on purpose");

    private void SwapNormalListeners()
    {
        calls.Add("swap");
        EventDispatcher.RemoveEventListener(Event, A);
        EventDispatcher.AddEventListener(Event, B);
    }

    /// <summary>
    /// Clears the names first, so that a check sees the calls of one event. It raises the event
    /// without arguments, so the listeners must have none either.
    /// </summary>
    private void AssertCalls(params string[] expected)
    {
        calls.Clear();
        EventDispatcher.TriggerEvent(Event);
        Assert.Equal(expected, calls);
    }
}
