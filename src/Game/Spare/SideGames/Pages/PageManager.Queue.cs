namespace Quillet.Game.SideGames;

// A queue of popups. Each of them opens when its full page is the only open page.
public sealed partial class PageManager
{
    private const float CheckInterval = 0.2f;

    private readonly List<OpenTask> queue = [];
    private bool popTaskRunning;

    /// <summary>Whether a page is opening.</summary>
    public bool OpenTaskOpening => openPages.Exists(static page => !page.isOpened);

    /// <param name="wantOpenInFullPage">The full page on which the popup opens. If left out, the current one.</param>
    /// <param name="priority">Popups with a lower number open first. If left out, the priority from the table of pages.</param>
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
        if (queue.Exists(other => other.pageName == task.pageName)) return;
        queue.Add(task.priority == -1 ? task with { priority = row.Priority } : task);
        KeelLog.Log.Info($"AddOpenTask: task is {task.pageName}!");
        if (!popTaskRunning) StartCoroutine(OpenOneByOne());
    }

    public void RemoveOpenTask(string uiName) => queue.RemoveAll(task => task.pageName == uiName);

    private IEnumerator<Wait> OpenOneByOne()
    {
        popTaskRunning = true;
        try
        {
            while (queue.Count > 0)
            {
                yield return Wait.FrameEnd;
                if (openPages is [var page] && !OpenTaskOpening
                    && queue.Where(task => task.wantRootFullPageName == page.pageConfig.Name).MinBy(static task => task.priority) is { } next)
                {
                    queue.Remove(next);
                    OpenUI(next.pageName, next.openParams);
                }
                else yield return Wait.Seconds(CheckInterval);
            }
        }
        finally { popTaskRunning = false; }
    }
}

/// <summary>A popup in the queue.</summary>
public sealed record OpenTask(string pageName, string wantRootFullPageName, object? openParams, int priority = -1);
