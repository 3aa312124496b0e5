namespace Quillet.Game.SideGames;

/// <summary>Pop-ups that wait until their full page is alone on the screen. They come one after another.</summary>
public sealed partial class PageManager
{
    private const float Pause = 0.2f;

    private readonly List<OpenTask> waiting = [];
    private bool popTaskRunning;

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
        OpenWaiting();
    }

    public void RemoveOpenTask(string uiName) => waiting.RemoveAll(task => task.pageName == uiName);

    private void OpenWaiting()
    {
        if (!popTaskRunning) Run(OpenOneByOne());
    }

    private IEnumerator<Wait> OpenOneByOne()
    {
        popTaskRunning = true;
        try
        {
            while (GetCurrentFullPage() is { } page && waiting.Exists(task => task.wantRootFullPageName == page.pageConfig.Name))
            {
                yield return Wait.FrameEnd;
                if (GetCurrentFullPage() != page || active.Count > 1 || !page.isOpened || OpenTaskOpening)
                {
                    yield return Wait.Seconds(Pause);
                    continue;
                }
                if (waiting.Where(task => task.wantRootFullPageName == page.pageConfig.Name).MinBy(static task => task.priority) is not { } next) continue;
                waiting.Remove(next);
                OpenUI(next.pageName, next.openParams);
            }
        }
        finally { popTaskRunning = false; }
    }
}

/// <summary>A pop-up that waits for its turn.</summary>
public sealed record OpenTask(string pageName, string wantRootFullPageName, object? openParams, int priority = -1);
