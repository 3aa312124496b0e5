namespace Quillet.Game;

/// <summary>Data that a caller passes to a dialog. Each dialog only reads some of the fields.</summary>
public sealed class DialogData
{
    public int coin;
    public IapItem? iapitem;
    public List<ActivityGiftData> giftList = [];
    /// <summary>The number of each reward, by the reward's id.</summary>
    public Dictionary<string, int> RewarDictionary = [];
    /// <summary>The gift of a holiday.</summary>
    public UserConfigDailyGiftItem? HolidayGift;
    /// <summary>Called when the dialog is done.</summary>
    public Action? ondialogclosed;
    /// <summary>Called when the player clicks the dialog's "go" button, which leads to another scene.</summary>
    public Action? DialogGoToScene;
    public string? RewardDes;
    public int RewardType;
    /// <summary>A <see cref="PropStatisticsData.RewardLocation"/>: where the player got the rewards.</summary>
    public int RewardLocation;
    public string? Activitytittle;
    public string? Activitydes;
    /// <summary>A text whose meaning depends on the dialog, such as the page that a <see cref="WebDialog"/> opens.</summary>
    public string? para;

    public DialogData() { }

    public DialogData(int coins, IapItem? item)
    {
        this.coin = coins;
        this.iapitem = item;
    }

    public DialogData(Action? onClosed, Action? onGoToScene)
    {
        this.ondialogclosed = onClosed;
        this.DialogGoToScene = onGoToScene;
    }

    public DialogData(Dictionary<string, int> rewards, string? title, int rewardType, Action? onClosed, int location)
    {
        this.RewarDictionary = rewards;
        this.RewardDes = title;
        this.RewardType = rewardType;
        this.ondialogclosed = onClosed;
        this.RewardLocation = location;
    }

    public DialogData(string? title, string? description)
    {
        this.Activitytittle = title;
        this.Activitydes = description;
    }

    public DialogData(List<ActivityGiftData> gifts, string? title, Action? onClosed, int location)
    {
        this.giftList = gifts;
        this.RewardDes = title;
        this.ondialogclosed = onClosed;
        this.RewardLocation = location;
    }

    public DialogData(UserConfigDailyGiftItem gift, string? title, Action? onClosed, int location)
    {
        this.HolidayGift = gift;
        this.RewardDes = title;
        this.ondialogclosed = onClosed;
        this.RewardLocation = location;
    }

    public DialogData(string? text) => this.para = text;
}
