using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game.Postcards;

/// <summary>The tutorials that wait while caught pigs fly to the progress bar.</summary>
internal sealed class PigTutorialQueue
{
    private readonly Queue<GuideType> waiting = [];

    /// <summary>
    /// Adds a tutorial, unless it is already waiting. If the next one is the tutorial that shows which word to swipe, the new one comes before it.
    /// </summary>
    public void Enqueue(GuideType tutorial)
    {
        if (waiting.Contains(tutorial)) return;
        var isWordTutorialNext = waiting.TryPeek(out var next) && next == GuideType.FirstWord;
        if (isWordTutorialNext) waiting.Dequeue();
        waiting.Enqueue(tutorial);
        if (isWordTutorialNext) waiting.Enqueue(GuideType.FirstWord);
    }

    public bool TryDequeue(out GuideType tutorial) => waiting.TryDequeue(out tutorial);

    public void Clear() => waiting.Clear();
}
