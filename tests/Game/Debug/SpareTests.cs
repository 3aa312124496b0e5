namespace Quillet.Tests;

/// <summary>What stands ready without a way to it in the game.</summary>
public class SpareTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public SpareTests() => Start();

    [Fact]
    public void ALessonsCoinIsPaidOnceAndAHintTakesIt()
    {
        var cell = new GuideCell
        {
            letter = "A", letterText = new(), star = new Node(), AnswerImage = new Node(), TextPreviewTrans = new Node(), rubyBalance = Stage.World.Add(new Node()), flyMidTrans = Stage.World.Add(new Node()),
        };
        Stage.World.Add(new Node { Components = [cell] });
        var before = Player.CurrencyData.CurrentBalance;
        cell.isCoin = true;
        cell.SetShown();
        cell.SetShown();
        PlayUntil(() => Player.CurrencyData.CurrentBalance == before + 1);
        cell.isCoin = true;
        cell.SetHintShown();
        cell.SetShown();
        Play(1);
        Assert.Equal((before + 1, 0), (Player.CurrencyData.CurrentBalance, Player.CurrencyData.Owed));
    }

    [Fact]
    public void TheLatestRequestForABlurHolds()
    {
        var effect = new RapidBlurEffect();
        Stage.World.Add(new Canvas { Children = [effect], Components = [new BackgroundBlur { blurEffectScript = effect, blurSpeed = 3 }] });
        Step();
        var told = new List<string>();
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.Blur, () => told.Add("blurred"));
        PlayUntil(() => told.Count > 0);
        Assert.Equal(8, effect.BlurSpreadSize);
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.Blur, () => told.Add("again"));
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.DisBlur, () => told.Add("clear"));
        PlayUntil(() => told.Contains("clear"));
        Assert.Equal(0, effect.BlurSpreadSize);
    }

    [Fact]
    public void AVideosRewardReachesTheLatestListenerEachTime()
    {
        const string reward = """{"placement_name":"shop","placement_reward_name":"coins","placement_reward_amount":"25","placement_reward_platform":"test","placement_reward_placementId":"1"}""";
        var (messages, relay, heard) = (new IronSourceEvents(), new IronSourceRewardVideoCallback(), new List<string>());
        Stage.World.Add(new Node { Components = [messages] });
        Stage.World.Add(new Node { Components = [relay] });
        Step();
        messages.onWordRewardedVideoAdRewarded(reward);
        Assert.Equal(25, relay.ssp!.rewardAmount);
        IronSourceRewardVideoCallback.StartListening("first", heard.Add, 1);
        IronSourceRewardVideoCallback.StartListening("second", name => heard.Add("2 " + name), 5);
        messages.onWordRewardedVideoAdRewarded("{}");
        messages.onWordRewardedVideoAdRewarded(reward);
        messages.onWordRewardedVideoAdRewarded(reward);
        Assert.Equal(["2 second", "2 second"], heard);
        PlayUntil(static () => !IronSourceRewardVideoCallback.IsExitEvent("first"));
        Assert.True(IronSourceRewardVideoCallback.IsExitEvent("second"));

        var errors = new List<int>();
        IronSourceEvents.onRewardedVideoAdShowFailedEvent += error => errors.Add(error.getCode());
        messages.onRewardedVideoAdShowFailed("");
        messages.onRewardedVideoAdShowFailed("""{"error_code":"509"}""");
        Assert.Equal([-1], errors);
    }

    [Fact]
    public void AnOlderWinAddsItsPointsAndPaysItsCoins()
    {
        var (score, before) = (Player.ScoreData.All_PlayerScore, Player.CurrencyData.CurrentBalance);
        Player.ScoreData.PlayerScore = 12;
        WinDialog.isLastLevel = WinDialog.isSubWorldLastLevel = true;
        var dialog = new WinDialog();
        Stage.World.Children[^1].Add(new Node { Anchor = Anchor.Fill, Components = [dialog] });
        Step();
        Assert.Equal((score + 12, before + Const.SUBLEVEL_REWARD), (Player.ScoreData.All_PlayerScore, Player.CurrencyData.CurrentBalance + Player.CurrencyData.Owed));
        dialog.NextClick();
        dialog.NextClick();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal(before + Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void WithoutItsMainSwitchNothingIsSet()
    {
        var before = Player.CurrencyData.CurrentBalance;
        Stage.World.Add(new Node { Components = [new DevelopmentOnly { ruby = 5, lettershow = true }] });
        Assert.Equal((before, false), (Player.CurrencyData.CurrentBalance, DevelopmentOnly.lettershown));
        Stage.World.Add(new Node { Components = [new DevelopmentOnly { TotalSwitch = true, ruby = 5 }] });
        Assert.Equal(5, Player.CurrencyData.CurrentBalance);
    }
}
