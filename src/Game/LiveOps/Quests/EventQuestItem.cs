using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The names of combos by their length. The first one is for two words in a row.</summary>
public enum ComboTypeName { Good, Great, Excellent, Amazing, Unbelievable, Outstanding }

/// <summary>A quest: what the player has to do, the progress, and the reward. Quests are configured and stored as JSON.</summary>
public class EventQuestItem
{
    /// <summary>
    /// Event quests make progress from <see cref="New"/> on. Daily quests and chains only make progress while they are listed, which is stored as
    /// <see cref="Claimed"/>. The reward of a <see cref="Finished"/> quest can be claimed.
    /// </summary>
    public enum EventQuestItemState { New, NotClaim, Claimed, Finished, ClaimedReward }

    public enum ShowingState { NotShowed, Showed }
    public enum DifficultyDegree { Common, Special }

    /// <summary>The combo that a combo quest asks for.</summary>
    public ComboTypeName ComboName;

    public Const.EventQuestType itemType;
    [JsonProperty("itemState")]
    public EventQuestItemState ItemState;

    /// <summary>The progress that finishes the quest.</summary>
    public int totalSubTaskCount;

    /// <summary>Ids and counts of the rewards. "0,100|6,2" stands for a hundred coins and two hints.</summary>
    [JsonProperty("reward")]
    public string RewardText = "";

    public string itemID = "";
    public ShowingState showState;

    /// <summary>Where the quest's button leads, see <see cref="CUtils.Go"/>.</summary>
    public int ClickGoID;

    /// <summary>Whether the player has seen the notice that the quest is complete.</summary>
    [JsonProperty("ShowNoticeed")]
    public bool IsNoticeShown;

    [JsonProperty("CurrentSubTaskFinishCount")]
    private int progress;
    private bool isRewardGiven;

    /// <summary>The player's progress. Setting it can finish the quest, see <see cref="SetProgress"/>.</summary>
    [JsonIgnore]
    public int CurrentSubTaskFinishCount { get => progress; set => SetProgress(value); }

    [JsonIgnore]
    public string DES => GetText("Des");
    [JsonIgnore]
    public string CompletionText => GetText("FinishItemNotice");
    [JsonIgnore]
    public string ImageName => CUtils.GetEventQuestImageName($"{itemType}", $"{ComboName}");

    public bool EventQuestItemFinished() => ItemState == EventQuestItemState.Finished;

    /// <summary>Adds progress, which can finish the quest.</summary>
    public void addSubTaskCount(int amount) => SetProgress(progress + amount);

    /// <summary>Changes the player's progress. When it reaches the target, the quest is finished, and a notice is shown once.</summary>
    public void SetProgress(int newProgress)
    {
        progress = newProgress;
        if (progress < totalSubTaskCount || ItemState >= EventQuestItemState.Finished) return;
        ItemState = EventQuestItemState.Finished;
        if (IsNoticeShown) return;
        ShowNotice();
        IsNoticeShown = true;
    }

    /// <summary>Marks the quest as seen by the player, so that it isn't shown as new again.</summary>
    public void ShowUI() => showState = ShowingState.Showed;

    /// <summary>
    /// Returns the counts of the rewards by their ids. Invalid ids are left out, an invalid count becomes 0, and of several equal ids only the first
    /// one counts.
    /// </summary>
    public Dictionary<string, int> GetRewarDictionary()
    {
        var rewards = new Dictionary<string, int>();
        foreach (var entry in RewardText.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = entry.Split(',');
            var id = parts[0];
            if (!int.TryParse(id, out _)) continue;
            _ = int.TryParse(parts.ElementAtOrDefault(1), out var count);
            rewards.TryAdd(id, count);
        }
        return rewards;
    }

    /// <summary>Credits the reward, then shows it.</summary>
    protected void GiveReward(PropStatisticsData.RewardLocation source)
    {
        isRewardGiven = true;
        var rewards = GetRewarDictionary();
        Prize.Give(source, [.. Prize.Parse(rewards)]);
        DialogController.Instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
            new DialogData(rewards, LanguageManager.Get("EventQuest_Text_RewardGift"), rewardType: 1, null, (int)source));
    }

    private void ShowNotice()
    {
        // A player who doesn't know yet what quests are gets no notice. The reward can still be claimed later.
        if (!Data.GuideData.Quests.Value) return;
        Notice.Instance?.ShowMessage($"Quest complete!\n{CompletionText}", $"{itemType}", $"{ComboName}", isStillRelevant: () => !isRewardGiven);
    }

    /// <param name="kind">"Des" for the description of the quest, or "FinishItemNotice" for the notice that it is complete.</param>
    private string GetText(string kind)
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
