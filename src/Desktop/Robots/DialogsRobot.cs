namespace Quillet.Desktop.Robots;

/// <summary>
/// Opens each <see cref="DialogType"/>, or only some, and takes a screenshot of each. The player has friends, no lives, and a place in a tournament, so that
/// the dialogs have something to show. Those of sales close at once, because no sale is running: see <see cref="OffersRobot"/>.
/// </summary>
/// <param name="dialogNames">The names of the dialog types to open, separated by commas; empty for all.</param>
internal sealed class DialogsRobot(string dialogNames) : SocialRobot
{
    private const int Level = 100;

    /// <summary>So few stars that other players in the tournament are ahead.</summary>
    private const int TournamentStars = 15;

    private const float PauseDuration = 0.8f;

    /// <summary>Sample data that contains a value for every field that a dialog may read.</summary>
    public static DialogData SampleData => new()
    {
        RewarDictionary = new() { ["0"] = 100, ["1"] = 2, ["6"] = 3 }, RewardDes = "Well done!",
        Coins = 50, Item = Player.BusinessData.ConfigData.IapStore!.GetIapItems()[0],
        Activitytittle = "A title", Activitydes = "What there is to say about it.", Text = "",
    };

    private static IEnumerable<DialogType> AllTypes => DialogTemplates.All.Keys.Order();

    public static bool HasDialogs(string dialogNames) => dialogNames.Split(',').All(static name => AllTypes.Any(type => $"{type}" == name));

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        yield return Wait.For(MakeFriends());
        SkipToNext(DayOfWeek.Thursday);
        yield return Wait.For(JoinTournament());
        UseAllLives();
        DialogController.Instance!.CloseCurrentDialog();
        yield return Wait.Seconds(PauseDuration);
        var chosenNames = dialogNames.Split(',');
        foreach (var dialogType in AllTypes.Where(type => dialogNames == "" || chosenNames.Contains($"{type}")))
        {
            Print($"{dialogType}");
            DialogController.Instance!.ShowDialog(dialogType, DialogShow.STACK, SampleData);
            yield return Wait.For(TakeScreenshot($"{dialogType}", delay: PauseDuration));
            if (CurrentDialog is null) Print("  closed by itself, since it had nothing to show");
            // Closing a dialog can open another one, so repeat this up to five times.
            for (var i = 0; CurrentDialog is { } openDialog && i < 5; i++)
            {
                if (openDialog is WaitDialog waitDialog) waitDialog.EndWait();
                else openDialog.Close();
                yield return Wait.Seconds(PauseDuration);
            }
        }
    }

    /// <summary>Joins the running tournament, and uses its current ranking as the result of the last one, too.</summary>
    private IEnumerator<Wait> JoinTournament()
    {
        var tournament = Player.WeekendRankData;
        AppFacade.Instance.GetWeekendRankManager.RequestConfig();
        yield return Wait.For(Expect("a tournament", () => tournament.IsDuringRank.Value));
        tournament.Star.Value = TournamentStars;
        AppFacade.Instance.GetWeekendRankManager.UploadRecord();
        yield return Wait.For(Expect("the ranking", () => tournament.RankList.Value.Count > 0));
        tournament.FinalRankList.Value = tournament.RankList.Value;
    }
}
