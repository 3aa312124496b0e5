using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Combos by their length, from two words in a row on.</summary>
public enum ComboTypeName { Good, Great, Excellent, Amazing, Unbelievable, Outstanding }

/// <summary>A quest: what is to be done, how far it has come, and what it brings. Stored and configured under these names.</summary>
public class EventQuestItem
{
    /// <summary>Those on a list count while they are claimed, event quests from the start. A finished one waits for its reward to be taken.</summary>
    public enum EventQuestItemState { New, NotClaim, Claimed, Finished, ClaimedReward }
    public enum ShowingState { NotShowed, Showed }
    public enum DifficultyDegree { Common, Special }

    /// <summary>The combo that a combo quest asks for.</summary>
    public ComboTypeName ComboName;
    public Const.EventQuestType itemType;
    [JsonProperty("itemState")]
    public EventQuestItemState ItemState;
    public int totalSubTaskCount;
    /// <summary>"0,100|6,2": a hundred coins and two hints.</summary>
    public string reward = "";
    public string itemID = "";
    public ShowingState showState;
    /// <summary>Where its button leads, see <see cref="CUtils.Go"/>.</summary>
    public int ClickGoID;
    public bool ShowNoticeed;
    [JsonProperty("CurrentSubTaskFinishCount")]
    private int count;
    private bool isPaid;

    /// <summary>How much is done. Once that is enough the quest is finished, and says so.</summary>
    [JsonIgnore]
    public int CurrentSubTaskFinishCount
    {
        get => count;
        set
        {
            count = value;
            if (count < totalSubTaskCount || ItemState >= EventQuestItemState.Finished) return;
            ItemState = EventQuestItemState.Finished;
            if (ShowNoticeed) return;
            ShowNotice();
            ShowNoticeed = true;
        }
    }

    [JsonIgnore]
    public string DES => Text("Des");
    [JsonIgnore]
    public string FinishItemNotice => Text("FinishItemNotice");
    /// <summary>The name of its picture.</summary>
    [JsonIgnore]
    public string ImageName => CUtils.GetEventQuestImageName($"{itemType}", $"{ComboName}");

    public bool EventQuestItemFinished() => ItemState == EventQuestItemState.Finished;

    public void addSubTaskCount(int num) => CurrentSubTaskFinishCount += num;

    /// <summary>A player has seen it.</summary>
    public void ShowUI() => showState = ShowingState.Showed;

    /// <summary>Counts by the numbers that rewards have. A number that comes twice counts once, and what is none brings nothing.</summary>
    public Dictionary<string, int> GetRewarDictionary()
    {
        var rewards = new Dictionary<string, int>();
        foreach (var entry in reward.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split(',') is [var id, .. var count] && int.TryParse(id, out _))
                rewards.TryAdd(id, count is [var text, ..] && int.TryParse(text, out var amount) ? amount : 0);
        }
        return rewards;
    }

    /// <summary>Makes the reward the player's, and then shows it.</summary>
    protected void GiveReward(PropStatisticsData.RewardLocation from)
    {
        isPaid = true;
        var rewards = GetRewarDictionary();
        Prize.Give(from, [.. Prize.Parse(rewards)]);
        DialogController.instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
            new DialogData(rewards, LanguageManager.Get("EventQuest_Text_RewardGift"), RewardType: 1, null, (int)from));
    }

    /// <summary>Who doesn't know quests yet finds the reward with them.</summary>
    private void ShowNotice()
    {
        if (!Data.GuideData.Quests.Value) return;
        Notice.instance?.ShowMessage($"Quest complete!\n{FinishItemNotice}", $"{itemType}", $"{ComboName}", isNews: () => !isPaid);
    }

    private string Text(string kind)
    {
        var key = itemType switch
        {
            Const.EventQuestType.LEVEL => $"Quest_Lv_{kind}",
            Const.EventQuestType.COMBO => $"Quest_Cb_{kind}{(int)ComboName + 1}",
            Const.EventQuestType.SCORE => $"Quest_Flo_{kind}",
            Const.EventQuestType.BOUNS => $"Quest_Bonus_{kind}",
            _ => "",
        };
        return LanguageManager.Get(key).Replace("{0}", $"{totalSubTaskCount:N0}");
    }
}
