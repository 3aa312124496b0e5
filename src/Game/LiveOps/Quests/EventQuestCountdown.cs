/*
 * Adds a label to the quest's row and rewrites it only when the rounded-up seconds left change.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows on the row of an event quest how much time is left.</summary>
public sealed class EventQuestCountdown(QuestRow row, EventItem quest) : Component
{
    private readonly Label timeLabel = new()
    {
        TextSize = Theme.Small, Color = Theme.Ink, Anchor = Right, Position = (-88, -48),
    };
    /// <summary>
    /// Matches no count from 0 up, so the first update sets the text.
    /// </summary>
    private int shownSeconds = -1;

    protected override void OnCreate()
    {
        row.Button.Y = 14;
        row.Add(timeLabel);
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        // Rounds up, so 0.2 seconds left count as 1.
        var secondsLeft = (int)Math.Ceiling(quest.TimeLeft.TotalSeconds);
        if (secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        // Once the quest is finished, the time disappears at the next change of second.
        timeLabel.Text = quest.EventQuestItemFinished() ? "" : $"{new CountDownTime(secondsLeft)}";
    }
}
