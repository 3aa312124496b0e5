namespace Quillet.Desktop.Robots;

/// <summary>Opens every <see cref="DialogType"/>, and takes a screenshot of each.</summary>
internal sealed class DialogsRobot : LevelRobot
{
    private const float PauseDuration = 0.8f;

    /// <summary>Sample data that contains a value for every field that a dialog may read.</summary>
    public static DialogData SampleData => new()
    {
        RewarDictionary = new() { ["0"] = 100, ["1"] = 2, ["6"] = 3 }, RewardDes = "Well done!",
        Coins = 50, Item = Player.BusinessData.ConfigData.IapStore!.GetIapItems()[0],
        Activitytittle = "A title", Activitydes = "What there is to say about it.", Text = "",
    };

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        Tutorial.InitUserGuide(UserGuid.GuideType.None);
        foreach (var dialogType in DialogTemplates.All.Keys.Order())
        {
            Print($"{dialogType}");
            DialogController.Instance!.ShowDialog(dialogType, DialogShow.STACK, SampleData);
            yield return Wait.For(TakeScreenshot($"{dialogType}", delay: PauseDuration));
            // Closing a dialog can open another one, so repeat this up to five times.
            for (var i = 0; CurrentDialog is { } openDialog && i < 5; i++)
            {
                openDialog.Close();
                yield return Wait.Seconds(PauseDuration);
            }
        }
    }
}
