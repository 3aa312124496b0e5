namespace Quillet.Game;

/// <summary>
/// A priority queue, implemented as a binary heap. The order of equal items isn't defined, but always the same.
/// </summary>
/// <param name="comesBefore">Returns whether the first item comes before the second. If left out, the greatest item comes first.</param>
public sealed class PriorityQueue<T>(Func<T, T, bool>? comesBefore = null)
{
    // The root has the index 1, so that the children of n are at 2n and 2n + 1. Index 0 isn't used.
    private readonly List<T> heap = [default!];

    public int Count => heap.Count - 1;
    public bool IsEmpty => Count == 0;

    public void Enqueue(T item)
    {
        heap.Add(item);
        for (var n = Count; n > 1 && IsBefore(n, n / 2); n /= 2) Swap(n, n / 2);
    }

    /// <exception cref="InvalidOperationException">The queue is empty.</exception>
    public T Peek() => IsEmpty ? throw new InvalidOperationException("队列为空") : heap[1];

    public T Dequeue()
    {
        var first = Peek();
        heap[1] = heap[^1];
        heap.RemoveAt(heap.Count - 1);
        var parent = 1;
        while (2 * parent <= Count)
        {
            var child = 2 * parent;
            if (child < Count && IsBefore(child + 1, child)) child++;
            if (!IsBefore(child, parent)) break;
            Swap(child, parent);
            parent = child;
        }
        return first;
    }

    private bool IsBefore(int a, int b) => comesBefore?.Invoke(heap[a], heap[b]) ?? Comparer<T>.Default.Compare(heap[a], heap[b]) > 0;

    private void Swap(int a, int b) => (heap[a], heap[b]) = (heap[b], heap[a]);
}
