namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the service at the address given by <c>--service</c>: loads its shop, signs in, and wins a level of the current tournament. If there is no
/// tournament, it wins a level of the word game.
/// </summary>
internal sealed class OnlineRobot : SocialRobot
{
    private const int Level = 61;

    private static WeekendRankData Tournament => Player.WeekendRankData;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(Expect("the service's shop", static () => Player.BusinessData.RequestTextState == RequestState.RequestSuccess));
        TestLevel.Open($"{Level}");
        yield return Wait.Seconds(1);
        SkipMapTutorials();
        Player.LevelData.UnlockedMapLevel = Level - 1;
        yield return Wait.For(GoToMap());
        yield return Wait.For(SignIn(2));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        // The game only introduces the tournament when the map is opened for the second time.
        yield return Wait.For(GoToMap());
        if (Tournament.IsDuringRank.Value)
        {
            yield return Wait.For(TapByName("Tournament", pause: 1));
            yield return Wait.For(TapByName("Play"));
            yield return Wait.For(ExpectLevelIn(SceneNames.Tournament));
            yield return Wait.Seconds(1.5f);
        }
        else yield return Wait.For(OpenLevelAndClosePopups(Level));
        yield return Wait.For(Win());
        if (Tournament.IsDuringRank.Value) yield return Wait.For(Expect("the table", static () => Tournament.RankList.Value is { Count: > 0 }));
        yield return Wait.For(Expect("the upload of the saved game", static () => !AppFacade.Instance.GetDataSyncManager.HasPendingRequests));
        Print($"level {Player.LevelData.CurrentAbsUnlockLevel}, {Tournament.Star.Value} stars");
        yield return Wait.For(TakeDelayedScreenshot("end"));
    }
}
