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
    public UserConfigDailyGiftItem? gift;
    /// <summary>Called when the dialog is done.</summary>
    public Action? ondialogclosed;
    /// <summary>Called when the player clicks the dialog's "go" button, which leads to another scene.</summary>
    public Action? DialogGoToScene;
    public string? RewardDes;
    public int RewardType;
    /// <summary>A <see cref="PropStatisticsData.RewardLocation"/>: where the player got the rewards.</summary>
    public int location;
    public string? Activitytittle;
    public string? Activitydes;
    /// <summary>A text whose meaning depends on the dialog, such as the page that a <see cref="WebDialog"/> opens.</summary>
    public string? para;

    public DialogData() { }

    public DialogData(int coin, IapItem? iapitem)
    {
        this.coin = coin;
        this.iapitem = iapitem;
    }

    public DialogData(Action? ondialogclosed, Action? DialogGoToScene)
    {
        this.ondialogclosed = ondialogclosed;
        this.DialogGoToScene = DialogGoToScene;
    }

    public DialogData(Dictionary<string, int> RewarDictionary, string? RewardDes, int RewardType, Action? ondialogclosed, int location)
    {
        this.RewarDictionary = RewarDictionary;
        this.RewardDes = RewardDes;
        this.RewardType = RewardType;
        this.ondialogclosed = ondialogclosed;
        this.location = location;
    }

    public DialogData(string? Activitytittle, string? Activitydes)
    {
        this.Activitytittle = Activitytittle;
        this.Activitydes = Activitydes;
    }

    public DialogData(List<ActivityGiftData> giftList, string? RewardDes, Action? ondialogclosed, int location)
    {
        this.giftList = giftList;
        this.RewardDes = RewardDes;
        this.ondialogclosed = ondialogclosed;
        this.location = location;
    }

    public DialogData(UserConfigDailyGiftItem gift, string? RewardDes, Action? ondialogclosed, int location)
    {
        this.gift = gift;
        this.RewardDes = RewardDes;
        this.ondialogclosed = ondialogclosed;
        this.location = location;
    }

    public DialogData(string? para) => this.para = para;
}
