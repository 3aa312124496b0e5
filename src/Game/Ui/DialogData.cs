namespace Quillet.Game;

/// <summary>Data that a caller passes to a dialog. Each dialog only reads some of the fields.</summary>
public sealed partial class DialogData
{
    public int Coins;
    public IapItem? Item;

    /// <summary>A text whose meaning depends on the dialog, such as the page that a <see cref="WebDialog"/> opens.</summary>
    public string? Text;

    // Rewards that a dialog shows: some of each kind, gifts from an event, or the gift for a holiday quest.
    public Dictionary<string, int> RewarDictionary = [];
    public List<ActivityGiftData> giftList = [];
    public UserConfigDailyGiftItem? HolidayGift;

    /// <summary>The title above the rewards.</summary>
    public string? RewardDes;

    // The title and the rules of an event.
    public string? Activitytittle;
    public string? Activitydes;

    /// <summary>Called when the dialog has closed, or at once if it can't be shown.</summary>
    public Action? OnClosed;

    /// <summary>Called when the player clicks the dialog's "go" button, which leads to another scene.</summary>
    public Action? DialogGoToScene;

    public DialogData() { }
    public DialogData(string? text) => Text = text;

    public DialogData(int coins, IapItem? item)
    {
        Coins = coins;
        Item = item;
    }
}
