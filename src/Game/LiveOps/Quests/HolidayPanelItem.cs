using static Quillet.Game.Const;

namespace Quillet.Game;

/// <summary>
/// Creates the row of a holiday task. Its button claims the reward, or opens the part of the game where the player can make progress.
/// </summary>
public static class HolidayPanelItem
{
    /// <param name="onClaimed">Called after the player has claimed the task's reward.</param>
    public static QuestRow Create(HolidayTaskItem task, HolidayQuestController holiday, Action onClaimed)
    {
        return new(new QuestRowContent(task.Picture, task.Description, task.DisplayedProgress, task.Parameter)
        {
            Rewards = task.Rewards.Select(static reward => (reward.Key, reward.Value)),
            IsNew = holiday.IsFirstShow(task),
            ButtonText = LanguageManager.Get("Common_Btn_Go"),
            Click = ClaimOrGo,
        });

        void ClaimOrGo()
        {
            if (task.IsDone) Claim(task, holiday, onClaimed);
            else Go(task.Condition);
        }
    }

    private static void Claim(HolidayTaskItem task, HolidayQuestController holiday, Action onClaimed)
    {
        if (holiday.ClaimTaskItem(task) is not { } gift) return;
        HolidayQuestController.ShowReward(LanguageManager.Get("EventQuest_Text_RewardGift"), gift);
        onClaimed();
    }

    /// <summary>Opens the part of the game where the player can make progress in a task.</summary>
    private static void Go(EventQuestType condition)
    {
        switch (condition)
        {
            case EventQuestType.PAY_MONEY or EventQuestType.BUY_COINS: CUtils.GoToShop(); break;
            case EventQuestType.DAILY_STAR: DailyItem.Go(); break;
            case EventQuestType.BUTTERFLY_LEVEL: GoToGardens(); break;
            default: CUtils.GoToNewestLevel(); break;
        }
    }

    private static void GoToGardens()
    {
        if (ButterflyEnter.IsOpen)
        {
            ButterflyMapNewController.EnterMap();
            return;
        }
        var message = $"Win level {Data.ButterflyData.FirstUnlockLevel} to open the gardens.";
        Toast.Instance?.ShowMessage(message, 1.5f, ToastPositionEnum.Low, 35);
    }
}

/// <summary>The title above the holiday tasks: the holiday's name and the time left.</summary>
public sealed class HolidayPanelTitle : Row
{
    public HolidayPanelTitle(HolidayQuestController holiday)
    {
        FitWidth = FitHeight = true;
        Spacing = 24;
        Add(new Label { Text = holiday.Name, TextSize = 38, Color = Theme.Ink });
        Add(new CountdownDisplay(() => holiday.SecondsLeft));
    }
}

/// <summary>The row of a holiday on the events panel. Its button opens the quests panel with the holiday tasks.</summary>
public static class HolidayEventsItem
{
    /// <summary>Creates the row, or returns null if there are no holiday tasks to show.</summary>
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
