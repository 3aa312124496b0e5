namespace Quillet.Game;

/// <summary>What a <see cref="QuestRow"/> shows.</summary>
/// <param name="Text">What the player has to do.</param>
/// <param name="Count">The player's progress.</param>
/// <param name="Target">The progress that finishes the quest.</param>
public sealed record QuestRowContent(Picture Icon, string Text, float Count, float Target)
{
    /// <summary>The ids and amounts of the rewards.</summary>
    public IEnumerable<(int Id, int Count)> Rewards { get; init; } = [];

    public bool IsNew { get; init; }

    /// <summary>Whether the player has already claimed the reward. Only the steps of activities stay visible after that.</summary>
    public bool IsClaimed { get; init; }

    /// <summary>The text on the row's button, or null for a row without a button.</summary>
    public string? ButtonText { get; init; }

    public Action? Click { get; init; }

    public bool IsDone => Count >= Target;

    /// <summary>Returns what the row of a daily quest, a quest of a chain, or an event quest shows.</summary>
    /// <param name="goText">The button's text while the quest isn't finished.</param>
    /// <param name="claim">Called when the player clicks the button of the finished quest.</param>
    public static QuestRowContent FromQuest(EventQuestItem quest, string goText, Action claim)
    {
        Picture icon = $"{Const.ActivitysBundleFolder}/{quest.ImageName}";
        return new(icon, quest.DES, quest.CurrentSubTaskFinishCount, quest.totalSubTaskCount)
        {
            Rewards = quest.GetRewarDictionary().Select(static reward => (int.Parse(reward.Key), reward.Value)),
            IsNew = quest.showState == EventQuestItem.ShowingState.NotShowed,
            ButtonText = goText,
            Click = ClaimOrGo,
        };

        void ClaimOrGo()
        {
            if (quest.EventQuestItemFinished()) claim();
            else CUtils.Go(quest.ClickGoID);
        }
    }
}
