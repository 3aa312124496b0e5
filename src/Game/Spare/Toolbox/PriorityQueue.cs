namespace Quillet.Game;

/// <summary>
/// A heap that gives out first what comes first by the comparison, or else the greatest. Equals come out in no
/// promised order, but in the same one each time.
/// </summary>
public sealed class PriorityQueue<T>(Func<T, T, bool>? cmp = null)
{
    // The root is at 1, so that the children of n are at 2n and 2n + 1.
    private readonly List<T> queue = [default!];

    public int Count => queue.Count - 1;
    public bool isEmpty => Count == 0;

    public void Enqueue(T item)
    {
        queue.Add(item);
        for (var n = Count; n > 1 && Before(n, n / 2); n /= 2) Swap(n, n / 2);
    }

    public T Peek() => isEmpty ? throw new InvalidOperationException("队列为空") : queue[1];

    public T Dequeue()
    {
        var first = Peek();
        queue[1] = queue[^1];
        queue.RemoveAt(queue.Count - 1);
        for (int n = 1, child; (child = 2 * n) <= Count; n = child)
        {
            if (child < Count && Before(child + 1, child)) child++;
            if (!Before(child, n)) break;
            Swap(child, n);
        }
        return first;
    }

    private bool Before(int a, int b) => cmp?.Invoke(queue[a], queue[b]) ?? Comparer<T>.Default.Compare(queue[a], queue[b]) > 0;

    private void Swap(int a, int b) => (queue[a], queue[b]) = (queue[b], queue[a]);
}
