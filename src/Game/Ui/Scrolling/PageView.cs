namespace Quillet.Game;

/// <summary>Pages that the player turns with a flick or by dragging them more than half-way.</summary>
public class PageView : Pager
{
    /// <summary>A log message in Chinese. It means "The page number does not exist".</summary>
    protected const string NoSuchPage = "页码不存在";

    /// <summary>Called with the index of the new page.</summary>
    public Action<int>? OnPageChanged { get => PageChanged; set => PageChanged = value; }

    /// <summary>The <see cref="Scroller.ScrollProgress"/> of each page: from 0 for the first to 1 for the last.</summary>
    public IEnumerable<float> PagePositions =>
        Enumerable.Range(0, Pages.Count).Select(page => page / Math.Max(Pages.Count - 1f, 1));

    /// <summary>Shows a page without an animation.</summary>
    public void pageTo(int index) => PageToAnimation(index, duration: 0);

    public void PageToAnimation(int index, float duration)
    {
        if (index >= 0 && index < Pages.Count) TurnTo(index, duration);
        else LogInvalidPage();
    }

    /// <summary>Logs a warning. Called when code asks for a page that doesn't exist.</summary>
    protected virtual void LogInvalidPage() => KeelLog.Log.Warning(NoSuchPage);
}
