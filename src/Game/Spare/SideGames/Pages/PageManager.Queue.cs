namespace Quillet.Game.SideGames;

// A queue of popups. Each of them opens when its full page is the only one in `openPages`, which is part of PageManager.cs.
public sealed partial class PageManager
{
    private const float CheckInterval = 0.2f;

    private readonly List<OpenTask> queue = [];
    private bool isOpeningQueue;

    /// <summary>Whether a page is opening.</summary>
    public bool IsPageOpening => openPages.Exists(static page => !page.isOpened);

    /// <param name="fullPageName">The full page on which the popup opens. If left out, the current one.</param>
    /// <param name="priority">Popups with a lower number open first. If left out, the priority from the table of pages.</param>
    public void EnqueuePopup(string pageName, object? param = null, string fullPageName = "", int priority = OpenTask.DefaultPriority)
    {
        if (fullPageName == "") fullPageName = GetCurrentFullPage()?.pageConfig.Name ?? "";
        EnqueuePopup(new(pageName, fullPageName, param, priority));
    }

    /// <summary>Adds a popup to the queue, unless it is already in the queue or the page isn't a popup.</summary>
    public void EnqueuePopup(OpenTask task)
    {
        if (PageFactory.GetPageConfig(task.PageName) is not { } row) return;
        if (row.CloseOtherPage)
        {
            KeelLog.Log.Error("AddOpenTask failed: Should Add level 2 UI , open task name = " + task.PageName);
            return;
        }
        if (queue.Exists(other => other.PageName == task.PageName)) return;
        queue.Add(task.Priority == OpenTask.DefaultPriority ? task with { Priority = row.Priority } : task);
        KeelLog.Log.Info($"AddOpenTask: task is {task.PageName}!");
        if (!isOpeningQueue) StartCoroutine(OpenOneByOne());
    }

    public void DequeuePopup(string pageName) => queue.RemoveAll(task => task.PageName == pageName);

    private IEnumerator<Wait> OpenOneByOne()
    {
        isOpeningQueue = true;
        try
        {
            while (queue.Count > 0)
            {
                yield return Wait.FrameEnd;
                if (FindNextTask() is { } next)
                {
                    queue.Remove(next);
                    OpenUI(next.PageName, next.Param);
                }
                else yield return Wait.Seconds(CheckInterval);
            }
        }
        finally { isOpeningQueue = false; }
    }

    /// <summary>Returns the first popup for the open page. Returns null if there is none, if another popup is open, or while the page is opening.</summary>
    private OpenTask? FindNextTask()
    {
        if (openPages is not [var page] || IsPageOpening) return null;
        return queue.Where(task => task.FullPageName == page.pageConfig.Name).MinBy(static task => task.Priority);
    }
}

/// <summary>A popup in the queue.</summary>
/// <param name="FullPageName">The full page on which the popup opens.</param>
/// <param name="Priority">Popups with a lower number open first.</param>
public sealed record OpenTask(string PageName, string FullPageName, object? Param, int Priority = OpenTask.DefaultPriority)
{
    /// <summary>Stands for the priority from the table of pages.</summary>
    public const int DefaultPriority = -1;
}
