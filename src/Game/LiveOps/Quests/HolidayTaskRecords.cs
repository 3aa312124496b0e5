namespace Quillet.Game;

/// <summary>What is stored about the holiday tasks: the player's progress, the claimed rewards, and the tasks that the player has seen.</summary>
internal sealed class HolidayTaskRecords
{
    /// <summary>The player's progress in each unclaimed task, by the task's id.</summary>
    private readonly Dictionary<int, int> progressById = UPlayerPrefs.GetObject<Dictionary<int, int>>(PrefKeys.HolidayTaskCounts, []);

    /// <summary>The ids of the tasks whose reward is claimed, by the group of the task (<see cref="HolidayTaskItem.Team"/>).</summary>
    private readonly Dictionary<int, List<int>> claimedIds = UPlayerPrefs.GetObject<Dictionary<int, List<int>>>(PrefKeys.ClaimedHolidayTasks, []);

    private readonly List<int> seenIds = UPlayerPrefs.GetObject<List<int>>(PrefKeys.SeenHolidayTasks, []);

    public int GetProgress(HolidayTaskItem task) => progressById.GetValueOrDefault(task.Id);

    public void SaveProgress(IEnumerable<HolidayTaskItem> tasks)
    {
        foreach (var task in tasks) progressById[task.Id] = task.TaskCount;
        UPlayerPrefs.SetObject(PrefKeys.HolidayTaskCounts, progressById);
    }

    public bool IsClaimed(int team, int taskId) => claimedIds.GetValueOrDefault(team)?.Contains(taskId) == true;

    public void MarkAsClaimed(HolidayTaskItem task)
    {
        claimedIds.TryAdd(task.Team, []);
        claimedIds[task.Team].Add(task.Id);
        UPlayerPrefs.SetObject(PrefKeys.ClaimedHolidayTasks, claimedIds);
        progressById.Remove(task.Id);
        UPlayerPrefs.SetObject(PrefKeys.HolidayTaskCounts, progressById);
    }

    /// <summary>Marks a task as seen. Returns false if the player has already seen it.</summary>
    public bool TryMarkAsSeen(HolidayTaskItem task)
    {
        if (seenIds.Contains(task.Id)) return false;
        seenIds.Add(task.Id);
        UPlayerPrefs.SetObject(PrefKeys.SeenHolidayTasks, seenIds);
        return true;
    }
}
