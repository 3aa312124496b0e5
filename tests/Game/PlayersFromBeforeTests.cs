namespace Quillet.Tests;

/// <summary>
/// Somebody who played for nine days in December 2026, before there were puzzle games, friends and seasons, opens the game of today on the
/// evening of the ninth day. The store beside this file was written by the game of those days.
/// </summary>
public sealed class PlayersFromBeforeTests : GameTest
{
    private const int Arrivals = 12;

    /// <summary>What they have seen and answered by then, or had today.</summary>
    private static readonly Type[] known =
        [typeof(PrivacyPolicyDialog), typeof(RateDialog), typeof(DailyGiftDialog), typeof(DailyGiftClaimDialog), typeof(DailySignGiftWheelDialog), typeof(DailyRewardDialog), typeof(FBLoginGiftDialog), typeof(MultiHintGuideDialog), typeof(BackDialog)];

    protected override StageOptions Options => base.Options with { Now = new DateTimeOffset(2026, 12, 9, 20, 0, 0, TimeSpan.Zero) };

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static (int Level, int Coins, int Bulbs, int Glasses, int Sparks, int Garden) Owned => (Player.LevelData.CurrentAbsUnlockLevel, Player.CurrencyData.CurrentBalance + Player.CurrencyData.Owed,
        Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount, Player.SkillData.MultiHintRemainCount, Player.LevelData.GetButterflyUnlockLevel(0));

    [Fact]
    public void NothingIsLostAskedOrPaidASecondTime()
    {
        Stage.Close();
        Unpack("december-2026");
        Open();

        Boot.Start();
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active != SceneNames.Init);
        Assert.Equal((91, 1532, 3, 3, 6, 9), Owned);
        var (before, said) = (Owned, new List<string>());
        for (var arrival = 0; arrival < Arrivals; arrival++)
        {
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            for (var moment = 0; moment < 12; moment++)
            {
                Play(0.5f);
                if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } guide && guide.FindIn<Label>()?.Text is { Length: > 0 } text)
                {
                    said.Add(text.Split('\n')[0]);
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
}
