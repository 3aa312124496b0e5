namespace Quillet.Game;

/// <summary>Tells after a win how the holiday's tasks go.</summary>
public sealed class HolidayQuestNotice : Component
{
    /// <summary>None where there is nothing to tell.</summary>
    public static HolidayQuestNotice? instance => null;

    /// <param name="action">Called when all has been told.</param>
    public void ShowTaskItem(Action? action) => action?.Invoke();

    /// <summary>Only the tasks that a purchase brings forward.</summary>
    public void ShowStoreTaskItem() { }
}
