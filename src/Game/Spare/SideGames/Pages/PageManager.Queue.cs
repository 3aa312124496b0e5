namespace Quillet.Game.SideGames;

// Pop-ups that wait until their full page is alone on the screen. They come one after another.
public sealed partial class PageManager
{
    private const float Pause = 0.2f;

    private readonly List<OpenTask> waiting = [];
    private bool popTaskRunning;

    /// <summary>Whether a page is on its way in.</summary>
    public bool OpenTaskOpening => openPages.Exists(static page => !page.isOpened);

    /// <param name="wantOpenInFullPage">The page over which it opens; the one that is open now if left out.</param>
    /// <param name="priority">The lowest comes first; that of its row if left out.</param>
    public void AddOpenTask(string uiName, object? param = null, string wantOpenInFullPage = "", int priority = -1) =>
        AddOpenTask(new(uiName, wantOpenInFullPage != "" ? wantOpenInFullPage : GetCurrentFullPage()?.pageConfig.Name ?? "", param, priority));

    public void AddOpenTask(OpenTask task)
    {
        if (PageFactory.GetPageConfig(task.pageName) is not { } row) return;
        if (row.CloseOtherPage)
        {
            KeelLog.Log.Error("AddOpenTask failed: Should Add level 2 UI , open task name = " + task.pageName);
            return;
        }
        if (waiting.Exists(other => other.pageName == task.pageName)) return;
        waiting.Add(task.priority == -1 ? task with { priority = row.Priority } : task);
        KeelLog.Log.Info($"AddOpenTask: task is {task.pageName}!");
        if (!popTaskRunning) StartCoroutine(OpenOneByOne());
    }

    public void RemoveOpenTask(string uiName) => waiting.RemoveAll(task => task.pageName == uiName);

    private IEnumerator<Wait> OpenOneByOne()
    {
        popTaskRunning = true;
        try
        {
            while (waiting.Count > 0)
            {
                yield return Wait.FrameEnd;
                if (openPages is [var page] && !OpenTaskOpening
                    && waiting.Where(task => task.wantRootFullPageName == page.pageConfig.Name).MinBy(static task => task.priority) is { } next)
                {
                    waiting.Remove(next);
                    OpenUI(next.pageName, next.openParams);
                }
                else yield return Wait.Seconds(Pause);
            }
        }
        finally { popTaskRunning = false; }
    }
}

/// <summary>A pop-up that waits for its turn.</summary>
public sealed record OpenTask(string pageName, string wantRootFullPageName, object? openParams, int priority = -1);
