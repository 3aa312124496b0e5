namespace Quillet.Desktop.Robots;

/// <summary>Opens every <see cref="DialogType"/>, and takes a screenshot of each.</summary>
internal sealed class DialogsRobot : LevelRobot
{
    private const float Rest = 0.8f;

    /// <summary>Sample data with a value for each field that a dialog reads.</summary>
    public static DialogData SampleData => new(new() { ["0"] = 100, ["1"] = 2, ["6"] = 3 }, "Well done!", rewardType: 0, null, location: 0)
    {
        Coins = 50, Item = Player.BusinessData.ConfigData.IapStore!.GetIapItems()[0],
        Activitytittle = "A title", Activitydes = "What there is to say about it.", Text = "",
    };

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        Guide.InitUserGuide(UserGuid.GuideType.None);
        foreach (var kind in DialogTemplates.All.Keys.Order())
        {
            Print($"{kind}");
            DialogController.Instance!.ShowDialog(kind, DialogShow.STACK, SampleData);
            yield return Wait.Seconds(Rest);
            yield return Wait.For(TakeScreenshot($"{kind}"));
            // Closing a dialog can open another one.
            for (var i = 0; DialogController.Instance.Current is { } open && i < 5; i++)
            {
                open.Close();
                yield return Wait.Seconds(Rest);
            }
        }
    }
}
