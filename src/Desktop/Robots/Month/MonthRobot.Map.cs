using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

// Collects rewards on the map, and opens the next level or another game.
internal partial class MonthRobot
{
    /// <summary>Whether the robot has already waited for dialogs that open by themselves on the map.</summary>
    private bool hasSeenPopups;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();

    private static bool HasQuestReward =>
        Quests.HasDailyFinished() || Quests.HasQuestFinished() || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0;

    private static bool HasEventReward => EventPanel.VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    /// <summary>Makes the robot wait again for dialogs that open by themselves on the map.</summary>
    protected void ExpectPopupsAgain() => hasSeenPopups = false;

    private IEnumerator<Wait> MoveOnMap()
    {
        if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true })
        {
            // The panel of an activity closes by itself after it has paid a reward. Only close it if it is still open after two seconds.
            yield return Wait.Seconds(2);
            if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true } canvas && canvas.Node.FindDeep("Close") is { } close)
                yield return Wait.For(Tap(close));
        }
        else if (Sidebar is { OpenTab: >= 0 })
        {
            yield return Wait.Seconds(0.8f);
            yield return Wait.For(MoveInSidebar());
            yield return Wait.Seconds(1);
        }
        else if (!hasSeenPopups)
        {
            // Wait for dialogs that open by themselves when the map has loaded.
            yield return Wait.Seconds(4);
            hasSeenPopups = true;
        }
        else if (FindNextNode() is { } nextNode)
        {
            // `FindNextNode` returns the map itself if the player has won all levels. In that case, play a random old level again.
            var areAllLevelsWon = nextNode.FindDeep<MapWorld>() is not null;
            if (areAllLevelsWon) TestLevel.Open($"{Stage.Random.Between(1, Player.LevelData.ClassicTotalLevelCount)}");
            else yield return Wait.For(Tap(nextNode));
        }
        else if (!hasVisitedInbox)
        {
            hasVisitedInbox = true;
            yield return Wait.For(VisitInbox());
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>
    /// Taps today's puzzle, the postcards or a reward in the panel at the side of the map. Closes the panel if it contains none of them.
    /// </summary>
    private IEnumerator<Wait> MoveInSidebar()
    {
        if (FindActiveNode("Today") is { } today && day.OtherGame == DailyGame && !HasFinishedOtherGame)
        {
            yield return Wait.For(Tap(today));
            yield break;
        }
        var postcardsButton = IsPlayingPostcards ? Stage.World.FindDeep("PostcardsRow")?.Get<GoldPigEventItem>()?.OpenButton : null;
        if ((postcardsButton ?? FindRewardButton()) is not { } button)
        {
            yield return Wait.For(Press(Key.Escape));
            yield break;
        }
        // Scroll to the button, which may be outside the visible part of the list.
        Sidebar?.Node.FindDeep<Scroller>()?.ScrollTo(button);
        yield return Wait.Frame;
        yield return Wait.For(Tap(button));

        // A green button means that the reward of a quest can be collected.
        static Button? FindRewardButton() =>
            GetActiveNodes<QuestRow>(Stage.World).FirstOrDefault(static row => row.Button.Picture == Theme.Green.Small)?.Button;
    }

    /// <summary>
    /// Returns what to tap next on the map: a reward, another game, or the next level. Returns the map itself if all levels are won. Null if the
    /// robot has played enough today.
    /// </summary>
    private Node? FindNextNode()
    {
        if (HasQuestReward && FindActiveNode("Quests") is { } quests) return quests;
        if (HasEventReward && FindActiveNode("Events") is { } events) return events;
        if (FindOtherGame() is { } otherGame) return otherGame;
        if (HasWonEnough) return null;
        return Player.LevelData.HasPassAllLevel() ? MapWorld.Main?.Node : MapWorld.Main?.currentLevel?.Node;
    }
}
