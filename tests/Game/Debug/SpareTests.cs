/*
 * Puts components on the stage of a started game by hand and checks their effect. A test adds a
 * node or canvas with its component to the world or the persistent layer, then plays until a
 * callback, a balance or a scene shows the result. Coins, animations and scene changes finish in
 * later frames, so the waits between call and check are needed. The download and callback tests
 * use no node, only a served answer or elapsed time.
 */
using System.Net;
using System.Text;

namespace Quillet.Tests;

/// <summary>What stands ready without a way to it in the game.</summary>
public class SpareTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public SpareTests() => StartGame();

    /// <summary>
    /// The coin arrives late, so the test waits for the balance to rise by one. The second SetShown
    /// must add nothing, and SetHintShown must take the new coin away before SetShown could pay it.
    /// </summary>
    [Fact]
    public void ALessonsCoinIsPaidOnceAndAHintTakesIt()
    {
        var cell = new GuideCell
        {
            letter = "A", letterText = new(), star = new Node(), AnswerImage = new Node(), TextPreviewTrans = new Node(),
            rubyBalance = Stage.World.Add(new Node()), flyMidTrans = Stage.World.Add(new Node()),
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
        // This leaves time for a wrong payment to arrive; a pending balance of 0 shows that none
        // is on its way.
        PlayFor(1);
        Assert.Equal((before + 1, 0), (Player.CurrencyData.CurrentBalance, Player.CurrencyData.PendingBalance));
    }

    [Fact]
    public void TheLatestRequestForABlurHolds()
    {
        var effect = new RapidBlurEffect();
        Stage.World.Add(new Canvas { Children = [effect], Components = [new BackgroundBlur { blurEffectScript = effect, blurSpeed = 3 }] });
        PlayFrame();
        var told = new List<string>();
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.Blur, () => told.Add("blurred"));
        PlayUntil(() => told.Count > 0);
        Assert.Equal(8, effect.BlurSpreadSize);
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.Blur, () => told.Add("again"));
        // No frame lies between the two requests, so this one replaces a blur that has only just
        // been asked for. The spread, 8 when fully blurred, must end at 0.
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.DisBlur, () => told.Add("clear"));
        PlayUntil(() => told.Contains("clear"));
        Assert.Equal(0, effect.BlurSpreadSize);
    }

    [Fact]
    public void AVideosRewardReachesTheLatestListenerEachTime()
    {
        const string reward =
            """{"placement_name":"shop","placement_reward_name":"coins","placement_reward_amount":"25","placement_reward_platform":"test","placement_reward_placementId":"1"}""";
        var (messages, relay, heard) = (new IronSourceEvents(), new IronSourceRewardVideoCallback(), new List<string>());
        Stage.World.Add(new Node { Components = [messages] });
        Stage.World.Add(new Node { Components = [relay] });
        PlayFrame();
        // Nobody listens yet, but the relay still keeps the placement, with its amount read from
        // text as 25.
        messages.onWordRewardedVideoAdRewarded(reward);
        Assert.Equal(25, relay.ssp!.rewardAmount);
        IronSourceRewardVideoCallback.StartListening("first", heard.Add, 1);
        IronSourceRewardVideoCallback.StartListening("second", name => heard.Add("2 " + name), 5);
        // An empty object reaches no listener. Both full rewards go to "second", so a reward
        // doesn't end the listening, and "first" has been replaced.
        messages.onWordRewardedVideoAdRewarded("{}");
        messages.onWordRewardedVideoAdRewarded(reward);
        messages.onWordRewardedVideoAdRewarded(reward);
        Assert.Equal(["2 second", "2 second"], heard);
        // The last argument limits how long a name counts: "first", with 1, runs out while
        // "second", with 5, still holds.
        PlayUntil(static () => !IronSourceRewardVideoCallback.IsExitEvent("first"));
        Assert.True(IronSourceRewardVideoCallback.IsExitEvent("second"));

        var errors = new List<int>();
        IronSourceEvents.onRewardedVideoAdShowFailedEvent += error => errors.Add(error.getCode());
        messages.onRewardedVideoAdShowFailed("");
        messages.onRewardedVideoAdShowFailed("""{"error_code":"509"}""");
        // Two messages lead to one report with code -1; the 509, sent without a description, is
        // not passed on.
        Assert.Equal([-1], errors);
    }

    [Fact]
    public void AnOlderWinAddsItsPointsAndPaysItsCoins()
    {
        var (score, before) = (Player.ScoreData.All_PlayerScore, Player.CurrencyData.CurrentBalance);
        Player.ScoreData.PlayerScore = 12;
        // These flags are static and must be set before the frame in which the dialog starts.
        WinDialog.isLastLevel = WinDialog.isSubWorldLastLevel = true;
        var dialog = new WinDialog();
        Stage.World.Children[^1].Add(new Node { Anchor = Anchor.Fill, Components = [dialog] });
        PlayFrame();
        // The coins may still be pending after one frame, so both balances are added.
        Assert.Equal((score + 12, before + Const.SUBLEVEL_REWARD),
            (Player.ScoreData.All_PlayerScore, Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance));
        dialog.NextClick();
        dialog.NextClick();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal(before + Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void WinAnimationResetsTheLevelScore()
    {
        Player.ScoreData.PlayerScore = 12;
        LevelMaster.instance.gamePtr.scorePack!.TriggerWinAni();
        // The score still stands after 3 seconds and is gone after 4, so the reset lies between
        // them.
        PlayFor(3);
        Assert.Equal(12, Player.ScoreData.PlayerScore);
        PlayFor(1);
        Assert.Equal(0, Player.ScoreData.PlayerScore);
    }

    /// <summary>
    /// The separate waits check an order: the new scene becomes active first, and the curtain goes
    /// afterwards. The fader is judged by its "Dark" node, the flowers by whether they catch
    /// touches.
    /// </summary>
    [Fact]
    public void TheOtherCurtainsGoWhenTheNextSceneStands()
    {
        var (fader, flowers) = (new ScreenFader(), new LoadingScript());
        var button = new ButtonPlay { useScreenFader = true, gotoScene = SceneNames.Login };
        Stage.Persistent.Add(new Canvas { Order = 80, Components = [fader, flowers, button] });
        button.OnButtonClick();
        Assert.True(fader.Node.Find("Dark")!.Active);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
        PlayUntil(() => !fader.Node.Find("Dark")!.Active);
        flowers.StartAni(SceneNames.Map);
        Assert.True(flowers.GetRayCastEnable());
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        PlayUntil(() => !flowers.GetRayCastEnable());
    }

    [Fact]
    public void AButterflyRisesOverTheCurtain()
    {
        var (way, place) = (new ButterflyMapLoading(), new ButterflyLocation());
        Stage.Persistent.Add(new Canvas { Order = 900, Components = [way] });
        Stage.World.Children[^1].Add(new Node { Components = [place] });
        way.PlayLoadingStart(SceneNames.Login);
        // Right after the call the node of the place is hidden and a ButterFly exists below the
        // other component; it is removed once the new scene is active.
        Assert.Equal((false, true), (place.Node.Active, way.Node.FindDeep<ButterFly>() is not null));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
        PlayUntil(() => way.Node.FindDeep<ButterFly>() is null);
    }

    [Fact]
    public void TheWordAboutTheGardensLeadsThere()
    {
        var dialog = DialogController.instance!.Open(new ActivityButterflyDialog());
        PlayUntil(() => !dialog.isAnimPlaying);
        ((Button)dialog.Node.FindDeep("Go")!).Press();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.ButterflyMap);
    }

    /// <summary>
    /// The values are applied while the node is added, without a frame. The number in ruby replaces
    /// the balance, so the result is 5, not 5 more than before.
    /// </summary>
    [Fact]
    public void WithoutItsMainSwitchNothingIsSet()
    {
        var before = Player.CurrencyData.CurrentBalance;
        Stage.World.Add(new Node { Components = [new DevelopmentOnly { ruby = 5, lettershow = true }] });
        Assert.Equal((before, false), (Player.CurrencyData.CurrentBalance, DevelopmentOnly.lettershown));
        Stage.World.Add(new Node { Components = [new DevelopmentOnly { TotalSwitch = true, ruby = 5 }] });
        Assert.Equal(5, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>After "butter", which is there already.</summary>
    /// <param name="range">What the server says that it sends.</param>
    [Theory]
    [InlineData(206, "bytes 6-8/9", "fly", "fly")]
    [InlineData(200, "", "butterfly", "fly")]
    [InlineData(416, "bytes */6", "", "")]
    [InlineData(206, "bytes 7-8/9", "ly", "Another part came")]
    [InlineData(206, "bytes 6-7/9", "fl", "Another part came")]
    [InlineData(200, "", "bee", "Another part came")]
    public void ADownloadGoesOnWhereItBrokeOff(int status, string range, string sent, string expected)
    {
        // Six bytes are there, so the request starts at offset 6. A 206 must bring exactly bytes 6
        // to 8 of 9; starting at 7 or ending at 7 is refused. A 200 sends the whole file, whose
        // first six bytes are cut off, and "bee" is too short for that. A 416 with a total of 6
        // means that nothing is left, so the result is empty.
        Stage.Web.Offline = false;
        Stage.Web.Serve("files.invalid", (question, _) =>
        {
            Assert.Equal("bytes=6-", question.Headers.Range!.ToString());
            var answer = new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(sent) };
            if (range != "") answer.Content.Headers.Add("Content-Range", range);
            return Task.FromResult(answer);
        });
        var (helper, told) = (new DownloadHelper(), new List<string>());
        helper.DownloadSuccess += bytes => told.Add(Encoding.UTF8.GetString(bytes));
        helper.DownloadError += told.Add;
        helper.GetBytes("http://files.invalid/word", 6);
        PlayUntil(() => told.Count > 0);
        Assert.Equal([expected], told);
    }

    [Fact]
    public void OnlyTheFirstGetsACallbackWithALimit()
    {
        var late = new List<string>();
        var (asked, forgotten) = (new TimeOutCallback<string>(1, "asked", late.Add), new TimeOutCallback<string>(1, "forgotten", late.Add));
        // Reading Callback takes it out, so the second read of the same property gives null.
        Assert.Equal(("asked", null), (asked.Callback, asked.Callback));
        // Just past the limit of 1, the untouched callback is reported as late and can't be taken
        // any more.
        PlayFor(1.1f);
        Assert.Equal(["forgotten"], late);
        Assert.Null(forgotten.Callback);
    }

    [Fact]
    public void HowLongThePlayerStayedIsToldAFewAtATime()
    {
        UPlayerPrefs.SetString(PrefKeys.OnlineTimes, """{"20":10,"40":30,"60":50,"80":70}""");
        Stage.Persistent.Add(new Node { Components = [new OnlineTimes()] });
        PlayFrame();
        // Three of the four entries are taken in one go, and the last stays for later.
        Assert.Equal("""{"80":70}""", UPlayerPrefs.GetString(PrefKeys.OnlineTimes));
        Stage.SetPaused(true);
        Stage.SetPaused(false);
        Assert.Matches("""^\{"\d{10}":\d{10}\}$""", UPlayerPrefs.GetString(PrefKeys.OnlineTimes));
    }
}
