using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Players of earlier versions start the present one. Their stored data, in the folder "EarlierVersions", was written by those versions.</summary>
public sealed class EarlierVersionTests : GameTest
{
    private const int MapVisits = 12;

    /// <summary>Dialogs that the player has already answered, or seen today, and that must not open again.</summary>
    private static readonly Type[] knownDialogs =
    [
        typeof(PrivacyPolicyDialog), typeof(RateDialog), typeof(DailyGiftDialog), typeof(DailyGiftClaimDialog), typeof(DailySignGiftWheelDialog),
        typeof(DailyRewardDialog), typeof(FBLoginGiftDialog), typeof(MultiHintGuideDialog), typeof(BackDialog),
    ];

    protected override StageOptions Options => base.Options with { Now = new DateTimeOffset(2026, 12, 9, 20, 0, 0, TimeSpan.Zero) };

    private static (int Level, int Coins, int Bulbs, int Glasses, int Sparks, int Garden) Owned => (
        Player.LevelData.CurrentAbsUnlockLevel, Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance,
        Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount, Player.SkillData.MultiHintRemainCount,
        Player.LevelData.GetButterflyUnlockLevel(0));

    /// <summary>
    /// Data of nine days, written before the game had puzzle games, friends and seasons. The player comes back in the evening of the ninth day.
    /// </summary>
    [Fact]
    public void NothingIsLostAskedAgainOrPaidTwice()
    {
        StartWithData("december-2026");
        Assert.Equal((91, 1532, 3, 3, 6, 9), Owned);
        var before = Owned;
        var popups = new List<string>();
        for (var visit = 0; visit < MapVisits; visit++)
        {
            LoadScene(SceneNames.Map);
            for (var moment = 0; moment < 12; moment++)
            {
                PlayFor(0.5f);
                if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } guide && guide.FindDeep<Label>()?.Text is { Length: > 0 } text)
                {
                    popups.Add(text.Split('\n')[0]);
                    PlayFor(1);
                    Tap(guide);
                }
                if (CurrentDialog is not { } dialog) continue;
                Assert.DoesNotContain(dialog.GetType(), knownDialogs);
                popups.Add(dialog.GetType().Name);
                dialog.Close();
            }
        }
        // A feature that is new to the player is introduced once.
        Assert.Equal(["A journey by air!"], popups);
        Assert.Equal(before, Owned);
    }

    /// <summary>
    /// Data of eight weeks, with a game that was killed in the middle of the daily puzzle, a postcard, a normal level, a level of the memory game,
    /// and an endless game of blocks. The player had bought coins, hints, a coin jar and "No ads", and switched the sound off.
    /// </summary>
    [Fact]
    public void UnfinishedGamesContinue()
    {
        StartWithData("november-2026-half", new(2026, 11, 6, 12, 0, 0, TimeSpan.Zero));
        Assert.Equal(430, Owned.Level);
        Assert.Equal(2470, Owned.Coins);
        Assert.Equal(6, Owned.Bulbs);
        Assert.Equal(30, Owned.Glasses);
        Assert.Equal(24, Owned.Sparks);
        Assert.Equal(6, Player.LevelData.GetButterflyUnlockLevel(3));
        Assert.True(Player.PlayerData.IsRemoveAd);
        Assert.False(Sound.Instance!.IsEnabled());
        // A level of the puzzle games that wasn't finished costs one heart, and nothing else.
        Assert.Equal(4, HeartManager.Instance.Count);
        Assert.Equal(2, AppFacade.Instance.AdditionalGameManager.CurLevel);

        Assert.Equal("HIT HUT HIM", GetFoundWords(SceneNames.Daily));
        Assert.Equal("AGE EAR READ", GetFoundWords(SceneNames.GoldPig));
        // The present version has another board for this level. It has no found words, but still shows the letters that hints had revealed.
        Assert.Equal("", GetFoundWords(SceneNames.Play));
        Assert.InRange(LevelMaster.Instance.gamePtr.allCells.Count(static cell => cell.isShown), 8, 12);

        LoadScene(SceneNames.Tile);
        PlayFor(2);
        const int blocks = 4;
        AppFacade.Instance.AdditionalGameManager.Play(SideGame.FindByPlayMode(blocks)!, new LevelRun(null));
        PlayFor(2);
        Assert.Equal(1012, ((GamePage)PageManager.Instance!.GetCurrentFullPage()!).Rules.CurrentScore);
        Assert.Equal(430, Owned.Level);
        Assert.Equal(2470, Owned.Coins);
    }

    /// <summary>Opens a scene, and returns the words on its board that have been found.</summary>
    private static string GetFoundWords(string scene)
    {
        LoadScene(scene);
        PlayFor(2);
        return string.Join(' ', LevelMaster.Instance.gamePtr.wordList.Where(static word => word.hasFind).Select(static word => word.Answer));
    }

    private void StartWithData(string archive, DateTimeOffset? now = null)
    {
        Stage.Close();
        RestoreEarlierPlayer(archive);
        OpenStage();
        if (now is { } time) Stage.Clock.SetNow(time);
        Boot.Start();
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active != SceneNames.Init);
    }
}
