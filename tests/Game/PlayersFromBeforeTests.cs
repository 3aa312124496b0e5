using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Players of earlier versions open the game of today. Their stores, in the folder "Before", were written by the games of those days.</summary>
public sealed class PlayersFromBeforeTests : GameTest
{
    private const int Arrivals = 12;

    /// <summary>What they have seen and answered by then, or had today.</summary>
    private static readonly Type[] known =
    [
        typeof(PrivacyPolicyDialog), typeof(RateDialog), typeof(DailyGiftDialog), typeof(DailyGiftClaimDialog), typeof(DailySignGiftWheelDialog),
        typeof(DailyRewardDialog), typeof(FBLoginGiftDialog), typeof(MultiHintGuideDialog), typeof(BackDialog),
    ];

    protected override StageOptions Options => base.Options with { Now = new DateTimeOffset(2026, 12, 9, 20, 0, 0, TimeSpan.Zero) };

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static (int Level, int Coins, int Bulbs, int Glasses, int Sparks, int Garden) Owned => (
        Player.LevelData.CurrentAbsUnlockLevel, Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance,
        Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount, Player.SkillData.MultiHintRemainCount,
        Player.LevelData.GetButterflyUnlockLevel(0));

    /// <summary>Nine days of play, before there were puzzle games, friends and seasons, and the evening of the ninth day.</summary>
    [Fact]
    public void NothingIsLostAskedOrPaidASecondTime()
    {
        OpenAgain("december-2026");
        Assert.Equal((91, 1532, 3, 3, 6, 9), Owned);
        var (before, said) = (Owned, new List<string>());
        for (var arrival = 0; arrival < Arrivals; arrival++)
        {
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            for (var moment = 0; moment < 12; moment++)
            {
                PlayFor(0.5f);
                if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } guide && guide.FindDeep<Label>()?.Text is { Length: > 0 } text)
                {
                    said.Add(text.Split('\n')[0]);
                    PlayFor(1);
                    Tap(guide);
                }
                if (DialogController.instance?.current is not { } dialog) continue;
                Assert.DoesNotContain(dialog.GetType(), known);
                said.Add(dialog.GetType().Name);
                dialog.Close();
            }
        }
        // What is new to them speaks once.
        Assert.Equal(["A journey by air!"], said);
        Assert.Equal(before, Owned);
    }

    /// <summary>
    /// Eight weeks, and a morning on which the game was killed over and over: half through the puzzle of the day, a postcard, a level of the
    /// road, one of the memory game, and an endless game of blocks. They had bought coins, hints, a jar and "No ads", and turned the sound off.
    /// </summary>
    [Fact]
    public void WhatWasHalfDoneGoesOn()
    {
        OpenAgain("november-2026-half", new(2026, 11, 6, 12, 0, 0, TimeSpan.Zero));
        Assert.Equal((430, 2470, 6, 30, 24, 6),
            (Owned.Level, Owned.Coins, Owned.Bulbs, Owned.Glasses, Owned.Sparks, Player.LevelData.GetButterflyUnlockLevel(3)));
        Assert.Equal((true, false), (Player.PlayerData.IsRemoveAd, Sound.instance!.IsEnabled()));
        // A level of the puzzle games costs a heart, whoever ends it, and nothing else.
        Assert.Equal((4, 2), (HeartManager.Instance.Count, AppFacade.Instance.AdditionalGameManager.CurLevel));

        Assert.Equal("HIT HUT HIM", Found(SceneNames.Daily));
        Assert.Equal("AGE EAR READ", Found(SceneNames.GoldPig));
        // There the road has another board now, on which hints still show what they had shown.
        Assert.Equal("", Found(SceneNames.Play));
        Assert.InRange(LevelMaster.instance.gamePtr.allCells.Count(static cell => cell.isShown), 8, 12);

        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Tile);
        PlayFor(2);
        AppFacade.Instance.AdditionalGameManager.Play(SideGame.FindByPlayMode(4)!, new LevelRun(null));
        PlayFor(2);
        Assert.Equal(1012, ((GamePage)PageManager.Instance!.GetCurrentFullPage()!).Rules.CurrentScore);
        Assert.Equal((430, 2470), (Owned.Level, Owned.Coins));
    }

    private static string Found(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
        PlayFor(2);
        return string.Join(' ', LevelMaster.instance.gamePtr.wordList.Where(static word => word.hasFind).Select(static word => word.answer));
    }

    private void OpenAgain(string store, DateTimeOffset? now = null)
    {
        Stage.Close();
        Unpack(store);
        OpenStage();
        if (now is { } day) Stage.Clock.SetNow(day);
        Boot.Start();
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active != SceneNames.Init);
    }
}
