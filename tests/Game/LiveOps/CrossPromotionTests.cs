namespace Quillet.Tests;

/// <summary>Advertising for the studio's other game: who sees it, and its video.</summary>
public class CrossPromotionTests : DataTest
{
    /// <summary>Stands for an installation of the other game.</summary>
    private readonly string otherGame = Directory.CreateTempSubdirectory("quillet-other-").FullName;

    private static int ReportedInstalls => ReportFile.ReadLines().Count(static row => row.Contains("\"row\":\"InternalPush\""));

    [Theory]
    [InlineData(80, false, true)]
    [InlineData(81, false, false)]
    [InlineData(-1, false, false)]
    [InlineData(80, true, false)]
    public void AdvertisingIsShownToMostNewPlayers(int randomNumber, bool hasChosenSave, bool isShown)
    {
        StartWithOtherGame("missing", randomNumber);
        UPlayerPrefs.SetBool(PrefKeys.UseOnLinePData, hasChosenSave);
        Assert.Equal(isShown, Player.PushAppData.LoginIsDisplay());
        Assert.False(Player.PushAppData.WinIsDisplay());
    }

    [Fact]
    public void PlayersOfTheOtherGameNeverSeeTheAdvertising()
    {
        StartWithOtherGame(Path.GetFileName(otherGame), 1);
        Assert.False(Player.PushAppData.LoginIsDisplay());
        PlayUntil(static () => ReportedInstalls == 1);
        Directory.Delete(otherGame);
        StartWithOtherGame(Path.GetFileName(otherGame), 1);
        Assert.False(Player.PushAppData.LoginIsDisplay());
        PlayFor(1);
        Assert.Equal(1, ReportedInstalls);
    }

    [Fact]
    public void VideoOfTheOtherGameIsShownOnce()
    {
        StartWithOtherGame("missing", 1);
        var overlay = new SceneOverlay();
        Stage.World.Add(overlay);
        Player.LevelData.CurrentLevel = 1;
        VideoDialog.Offer();
        Assert.IsType<VideoDialog>(overlay.Dialogs.Current);
        overlay.Dialogs.CloseCurrentDialog();
        VideoDialog.Offer();
        Assert.Null(overlay.Dialogs.Current);
        // The test's content has no pictures, which is logged as an error.
        Errors.Clear();
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Directory.Exists(otherGame)) Directory.Delete(otherGame);
    }

    /// <summary>Starts the game, and waits for the configuration of the advertising.</summary>
    /// <param name="folder">Name of the folder in which the other game would be installed.</param>
    /// <param name="randomNumber">Number that was drawn for this player, which decides whether they see it.</param>
    private void StartWithOtherGame(string folder, int randomNumber)
    {
        WriteContent("config/settings.json", """{ "SiblingPage": "https://host/other" }""");
        WriteContent("service/sibling.json", $$"""{ "UrlScheme": "{{folder}}", "LoginDisplay": 1, "Level1Display": 1, "TextureArray": [0] }""");
        RestartWithManagers();
        AppFacade.Instance.AddManager<DownLoadManager>(ManagerName.DownloadManager);
        ServiceConnection.Open();
        Stage.Web.IsOffline = false;
        UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, randomNumber);
        PlayUntil(static () => Player.PushAppData.AppConfig.TextureArray is not null);
    }
}
