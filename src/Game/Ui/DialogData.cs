namespace Quillet.Game;

/// <summary>What a caller hands to a dialog. Each kind reads what concerns it.</summary>
public sealed class DialogData
{
    public int coin;
    public IapItem? iapitem;
    public List<ActivityGiftData> giftList = [];
    /// <summary>Rewards by id, with their counts.</summary>
    public Dictionary<string, int> RewarDictionary = [];
    /// <summary>What a holiday brings.</summary>
    public UserConfigDailyGiftItem? gift;
    /// <summary>Called when the dialog is done.</summary>
    public Action? ondialogclosed;
    /// <summary>Called when the dialog's "go" button sends the player elsewhere.</summary>
    public Action? DialogGoToScene;
    public string? RewardDes;
    public int RewardType;
    /// <summary>Where the dialog was opened from.</summary>
    public int location;
    public string? Activitytittle;
    public string? Activitydes;
    public string? para;

    public DialogData() { }

    public DialogData(int coin, IapItem? iapitem) => (this.coin, this.iapitem) = (coin, iapitem);

    public DialogData(Action? ondialogclosed, Action? DialogGoToScene) =>
        (this.ondialogclosed, this.DialogGoToScene) = (ondialogclosed, DialogGoToScene);

    public DialogData(Dictionary<string, int> RewarDictionary, string? RewardDes, int RewardType, Action? ondialogclosed, int location) =>
        (this.RewarDictionary, this.RewardDes, this.RewardType, this.ondialogclosed, this.location) =
        (RewarDictionary, RewardDes, RewardType, ondialogclosed, location);

    public DialogData(string? Activitytittle, string? Activitydes) => (this.Activitytittle, this.Activitydes) = (Activitytittle, Activitydes);

    public DialogData(List<ActivityGiftData> giftList, string? RewardDes, Action? ondialogclosed, int location) =>
        (this.giftList, this.RewardDes, this.ondialogclosed, this.location) = (giftList, RewardDes, ondialogclosed, location);

    public DialogData(UserConfigDailyGiftItem gift, string? RewardDes, Action? ondialogclosed, int location) =>
        (this.gift, this.RewardDes, this.ondialogclosed, this.location) = (gift, RewardDes, ondialogclosed, location);

    public DialogData(string? para) => this.para = para;
}
