namespace Quillet.Game;

/// <summary>Pages to turn by a flick, by a drag to where the next one is nearer, or by code.</summary>
public class PageView : Pager
{
    protected const string NoSuchPage = "页码不存在";

    public int currentPageIndex => Page;
    public Action<int>? OnPageChanged { get => PageChanged; set => PageChanged = value; }

    /// <summary>Where each page lies on the way from the first, 0, to the last, 1.</summary>
    public IEnumerable<float> posList => Enumerable.Range(0, Pages.Count).Select(page => page / Math.Max(Pages.Count - 1f, 1));

    public void pageTo(int index) => PageToAnimation(index, 0);

    public void PageToAnimation(int index, float duration)
    {
        if (index >= 0 && index < Pages.Count) TurnTo(index, duration);
        else LogInvalidPage();
    }

    protected virtual void LogInvalidPage() => KeelLog.Log.Warning(NoSuchPage);
}
