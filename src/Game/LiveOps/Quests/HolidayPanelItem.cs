using static Quillet.Game.Const;

namespace Quillet.Game;

/// <summary>The row of a holiday's task. Its button gives the reward, or leads to where the task can be done.</summary>
public static class HolidayPanelItem
{
    public static QuestRow Create(HolidayTaskItem task, HolidayQuestController holiday, Action changed) =>
        new(new(task.Picture, task.Description, task.DoneAmount, task.Parameter)
        {
            Rewards = task.Rewards.Select(static reward => (reward.Key, reward.Value)), IsNew = holiday.IsFirstShow(task),
            ButtonText = LanguageManager.Get("Common_Btn_Go"),
            Click = () =>
            {
                if (!task.IsDone) Go(task.Condition);
                else if (holiday.ClaimTaskItem(task) is { } gift)
                {
                    HolidayQuestController.ShowReward(LanguageManager.Get("EventQuest_Text_RewardGift"), gift);
                    changed();
                }
            },
        });

    private static void Go(EventQuestType what)
    {
        if (what is EventQuestType.PAY_MONEY or EventQuestType.BUY_COINS) CUtils.Go(1);
        else if (what == EventQuestType.DAILY_STAR) DailyItem.Go();
        else if (what != EventQuestType.BUTTERFLY_LEVEL) CUtils.Go(0);
        else if (ButterflyEnter.IsOpen) ButterflyMapNewController.EnterMap();
        else Toast.instance?.ShowMessage($"Win level {Data.ButterflyData.FirstUnlockLevel} to open the gardens.", 1.5f, ToastPositionEnum.low, 35);
    }
}

/// <summary>Stands above the tasks: which holiday it is, and how long it still lasts.</summary>
public sealed class HolidayPanelTitle : Row
{
    public HolidayPanelTitle(HolidayQuestController holiday)
    {
        (FitWidth, FitHeight, Spacing) = (true, true, 24);
        Add(new Label { Text = holiday.Name, TextSize = 38, Color = Theme.Ink });
        Add(new CountdownDisplay(() => holiday.SecondsLeft));
    }
}

/// <summary>The holiday on the events panel. It leads to the tasks.</summary>
public static class HolidayEventsItem
{
    /// <summary>None without a task.</summary>
    public static Node? Create()
    {
        if (!HolidayQuestController.IsIntroduced) return null;
        if (AppFacade.Instance.GetEventQuestManager.HolidayQuestController is not { } holiday) return null;
        if (holiday.AvailableTasks.FirstOrDefault() is not { } task) return null;
        var row = new EventRow(holiday.Name, Theme.Green, task.Picture, "View", QuestPanel.ShowHoliday) { Name = "Holiday" };
        row.ShowCountdown(() => holiday.SecondsLeft);
        return row;
    }
}
