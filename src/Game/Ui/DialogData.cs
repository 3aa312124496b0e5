namespace Quillet.Game;

/// <summary>Data that a caller passes to a dialog. Each dialog only reads some of the fields.</summary>
public sealed class DialogData
{
    public int Coins;
    public IapItem? Item;
    public List<ActivityGiftData> giftList = [];

    /// <summary>How many of each reward the player gets, by the reward's id.</summary>
    public Dictionary<string, int> RewarDictionary = [];

    /// <summary>The gift for a holiday quest.</summary>
    public UserConfigDailyGiftItem? HolidayGift;

    /// <summary>Called when the dialog has closed, or at once if it can't be shown.</summary>
    public Action? OnClosed;

    /// <summary>Called when the player clicks the dialog's "go" button, which leads to another scene.</summary>
    public Action? DialogGoToScene;

    /// <summary>The title above the rewards.</summary>
    public string? RewardDes;

    /// <summary>Unused: no dialog reads this value.</summary>
    public int RewardType;

    /// <summary>Where the player got the rewards, as a <see cref="PropStatisticsData.RewardLocation"/>. No dialog reads this value.</summary>
    public int RewardLocation;

    /// <summary>The title of an event.</summary>
    public string? Activitytittle;

    /// <summary>The rules of an event.</summary>
    public string? Activitydes;

    /// <summary>A text whose meaning depends on the dialog, such as the page that a <see cref="WebDialog"/> opens.</summary>
    public string? Text;

    public DialogData() { }

    public DialogData(int coins, IapItem? item)
    {
        Coins = coins;
        Item = item;
    }

    public DialogData(Action? onClosed, Action? onGoToScene)
    {
        OnClosed = onClosed;
        DialogGoToScene = onGoToScene;
    }

    public DialogData(Dictionary<string, int> rewards, string? title, int rewardType, Action? onClosed, int location)
    {
        RewarDictionary = rewards;
        RewardDes = title;
        RewardType = rewardType;
        OnClosed = onClosed;
        RewardLocation = location;
    }

    public DialogData(string? title, string? description)
    {
        Activitytittle = title;
        Activitydes = description;
    }

    public DialogData(List<ActivityGiftData> gifts, string? title, Action? onClosed, int location)
    {
        giftList = gifts;
        RewardDes = title;
        OnClosed = onClosed;
        RewardLocation = location;
    }

    public DialogData(UserConfigDailyGiftItem gift, string? title, Action? onClosed, int location)
    {
        HolidayGift = gift;
        RewardDes = title;
        OnClosed = onClosed;
        RewardLocation = location;
    }

    public DialogData(string? text) => Text = text;
}
