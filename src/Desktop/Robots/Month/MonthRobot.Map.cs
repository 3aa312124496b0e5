using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

// Collects rewards on the map, and opens the next level or another game.
internal partial class MonthRobot
{
    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();

    private static bool HasQuestReward =>
        Quests.HasDailyFinished() || Quests.HasQuestFinished() || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0;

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
        else if (!progress.HasSeenPopups)
        {
            // Wait for dialogs that open by themselves when the map has loaded.
            yield return Wait.Seconds(4);
            progress.HasSeenPopups = true;
        }
        else if (ChooseNextStep() is { } step) yield return Wait.For(step);
        else if (!progress.HasVisitedInbox)
        {
            progress.HasVisitedInbox = true;
            yield return Wait.For(VisitInbox());
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>
    /// Taps today's puzzle, the postcards or a reward in the panel at the side of the map. Closes the panel if it contains none of them.
    /// </summary>
    private IEnumerator<Wait> MoveInSidebar()
    {
        if (FindActiveNode("Today") is { } today && day.OtherGame == OtherGames.DailyGame && !HasFinishedOtherGame)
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
    /// Returns the next step on the map: collecting a reward, or opening another game or the next level. Null if the robot has played enough today.
    /// </summary>
    private IEnumerator<Wait>? ChooseNextStep()
    {
        if (HasQuestReward && FindActiveNode("Quests") is { } quests) return Tap(quests);
        if (EventPanel.HasUnclaimedReward && FindActiveNode("Events") is { } events) return Tap(events);
        if (ChooseOtherGame() is { } otherGame) return Tap(otherGame);
        if (HasWonEnough || MapWorld.Main is not { } map) return null;
        if (Player.LevelData.HasPassAllLevel()) return ReplayRandomLevel();
        return map.currentLevel?.Node is { } nextLevel ? Tap(nextLevel) : null;
    }

    private static IEnumerator<Wait> ReplayRandomLevel()
    {
        TestLevel.Open($"{Stage.Random.Between(1, Player.LevelData.ClassicTotalLevelCount)}");
        yield break;
    }

    public static Node? FindActiveNode(string name) => Stage.World.FindDeep(name) is { ActiveInHierarchy: true } node ? node : null;
}
