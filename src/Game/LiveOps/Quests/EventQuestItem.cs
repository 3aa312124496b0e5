using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The names of combos by their length. "Good" stands for two words in a row.</summary>
public enum ComboTypeName { Good, Great, Excellent, Amazing, Unbelievable, Outstanding }

/// <summary>A quest: what the player has to do, the player's progress, and the reward. Stored as JSON.</summary>
public class EventQuestItem
{
    public enum EventQuestItemState
    {
        /// <summary>An event quest that isn't finished.</summary>
        New,

        /// <summary>A daily quest that waits until there is room on the player's list.</summary>
        NotClaim,

        /// <summary>A quest on the player's list that isn't finished.</summary>
        Claimed,

        /// <summary>A quest whose reward the player can claim.</summary>
        Finished,

        ClaimedReward,
    }

    public enum ShowingState { NotShowed, Showed }
    public enum DifficultyDegree { Common, Special }

    /// <summary>The combo that the player has to make. Only used by combo quests.</summary>
    public ComboTypeName ComboName;

    public Const.EventQuestType itemType;
    [JsonProperty("itemState")]
    public EventQuestItemState ItemState;

    /// <summary>The progress that the player needs to finish the quest.</summary>
    public int totalSubTaskCount;

    /// <summary>The ids and amounts of the rewards. For example, "0,100|6,2" stands for a hundred coins and two hints.</summary>
    [JsonProperty("reward")]
    public string RewardText = "";

    public string itemID = "";
    public ShowingState showState;

    /// <summary>Decides which part of the game the quest's button opens, see <see cref="CUtils.Go"/>.</summary>
    public int ClickGoID;

    /// <summary>Whether the player has seen the notice that the quest is complete.</summary>
    [JsonProperty("ShowNoticeed")]
    public bool IsNoticeShown;

    [JsonProperty("CurrentSubTaskFinishCount")]
    private int progress;
    private bool isRewardGiven;

    /// <summary>The player's progress.</summary>
    [JsonIgnore]
    public int CurrentSubTaskFinishCount => progress;

    [JsonIgnore]
    public string DES => GetText("Des");
    [JsonIgnore]
    public string CompletionText => GetText("FinishItemNotice");
    [JsonIgnore]
    public string ImageName => CUtils.GetEventQuestImageName($"{itemType}", $"{ComboName}");

    public bool EventQuestItemFinished() => ItemState == EventQuestItemState.Finished;

    /// <summary>Adds to the player's progress, see <see cref="SetProgress"/>.</summary>
    public void addSubTaskCount(int amount) => SetProgress(progress + amount);

    /// <summary>Changes the player's progress. If it reaches the target, the quest is finished, and the player sees a notice.</summary>
    public void SetProgress(int newProgress)
    {
        progress = newProgress;
        if (progress >= totalSubTaskCount && ItemState < EventQuestItemState.Finished) Finish();
    }

    /// <summary>Marks the quest as seen, so that it doesn't appear as new again.</summary>
    public void ShowUI() => showState = ShowingState.Showed;

    /// <summary>
    /// Returns the amounts of the rewards by their ids. Invalid ids are left out, and invalid amounts become 0. If an id appears twice, the first one counts.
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

    /// <summary>Credits the quest's reward, then shows it.</summary>
    protected void GiveReward(PropStatisticsData.RewardLocation source)
    {
        isRewardGiven = true;
        var rewards = GetRewarDictionary();
        Prize.Give(source, [.. Prize.Parse(rewards)]);
        DialogController.Instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
            new DialogData { RewarDictionary = rewards, RewardDes = LanguageManager.Get("EventQuest_Text_RewardGift") });
    }

    private void Finish()
    {
        ItemState = EventQuestItemState.Finished;
        if (IsNoticeShown) return;
        ShowNotice();
        IsNoticeShown = true;
    }

    private void ShowNotice()
    {
        // Players who don't know yet what quests are get no notice. They can still claim the reward later.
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
