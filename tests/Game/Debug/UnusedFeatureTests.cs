/*
 * Creates components by hand, attaches them to the stage of a started game and plays until their
 * effect can be read. It shows in the player's balances and scores, in lists that callbacks write
 * to, or in the active scene. The setup has an order: a component gets its references, and the win
 * dialog its static flags, before the node is added, and time is played before a late result is
 * checked.
 */
using System.Net;
using System.Text;

namespace Quillet.Tests;

/// <summary>Code that exists but isn't used by the present game.</summary>
public class UnusedFeatureTests : GameTest
{
    public UnusedFeatureTests() => StartGame();

    /// <summary>
    /// Calling OnFound twice pays one coin. When HasCoin is set again, OnShownByHint removes the
    /// coin first, so the OnFound after it pays nothing.
    /// </summary>
    [Fact]
    public void CoinOfATutorialIsPaidOnceAndRemovedByAHint()
    {
        var cell = new GuideCell
        {
            Letter = "A", letterText = new(), Coin = new Node(), AnswerImage = new Node(), TextPreviewTrans = new Node(),
            rubyBalance = Stage.World.Add(new Node()), flyMidTrans = Stage.World.Add(new Node()),
        };
        Stage.World.Add(new Node { Components = [cell] });
        var before = Player.CurrencyData.CurrentBalance;
        cell.HasCoin = true;
        cell.OnFound();
        cell.OnFound();
        PlayUntil(() => Player.CurrencyData.CurrentBalance == before + 1);
        cell.HasCoin = true;
        cell.OnShownByHint();
        cell.OnFound();
        PlayFor(1);
        Assert.Equal(before + 1, Player.CurrencyData.CurrentBalance);
        Assert.Equal(0, Player.CurrencyData.PendingBalance);
    }

    [Fact]
    public void LatestBlurRequestWins()
    {
        var effect = new RapidBlurEffect();
        Stage.World.Add(new Canvas { Children = [effect], Components = [new BackgroundBlur { blurEffectScript = effect, blurSpeed = 3 }] });
        PlayFrame();
        var calls = new List<string>();
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.Blur, () => calls.Add("blurred"));
        PlayUntil(() => calls.Count > 0);
        Assert.Equal(8, effect.BlurSpreadSize);
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.Blur, () => calls.Add("again"));
        // No frame is played after the request before, so the blur must give way although it never
        // had time to finish. The spread has to end at 0.
        EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.DisBlur, () => calls.Add("clear"));
        PlayUntil(() => calls.Contains("clear"));
        Assert.Equal(0, effect.BlurSpreadSize);
    }

    [Fact]
    public void VideoRewardsReachTheLatestListener()
    {
        const string reward =
            """{"placement_name":"shop","placement_reward_name":"coins","placement_reward_amount":"25","placement_reward_platform":"test","placement_reward_placementId":"1"}""";
        var events = new IronSourceEvents();
        var callback = new IronSourceRewardVideoCallback();
        var rewards = new List<string>();
        Stage.World.Add(new Node { Components = [events] });
        Stage.World.Add(new Node { Components = [callback] });
        PlayFrame();
        // Without a listener the reward is still remembered as LastPlacement, and its amount, sent
        // as text, becomes a number.
        events.onWordRewardedVideoAdRewarded(reward);
        Assert.Equal(25, callback.LastPlacement!.RewardAmount);

        IronSourceRewardVideoCallback.StartListening("first", rewards.Add, 1);
        IronSourceRewardVideoCallback.StartListening("second", name => rewards.Add("2 " + name), 5);
        // An incomplete reward is dropped, so three messages give two entries. Both belong to the
        // listener added last, which stays registered after its first reward.
        events.onWordRewardedVideoAdRewarded("{}");
        events.onWordRewardedVideoAdRewarded(reward);
        events.onWordRewardedVideoAdRewarded(reward);
        Assert.Equal(["2 second", "2 second"], rewards);

        PlayUntil(static () => !IronSourceRewardVideoCallback.IsActiveEvent("first"));
        Assert.True(IronSourceRewardVideoCallback.IsActiveEvent("second"));

        var errors = new List<int>();
        IronSourceEvents.onRewardedVideoAdShowFailedEvent += error => errors.Add(error.Code);
        events.onRewardedVideoAdShowFailed("");
        events.onRewardedVideoAdShowFailed("""{"error_code":"509"}""");
        // The list holds a single -1 for the two messages: a code that comes without a description
        // is not handed on as 509.
        Assert.Equal([-1], errors);
    }

    [Fact]
    public void OldWinDialogAddsPointsAndPaysCoinsOnce()
    {
        var score = Player.ScoreData.All_PlayerScore;
        var before = Player.CurrencyData.CurrentBalance;
        Player.ScoreData.PlayerScore = 12;
        // The dialog reads static flags, so they are set before it is created and added.
        WinDialog.isLastLevel = WinDialog.isSubWorldLastLevel = true;
        var dialog = new WinDialog();
        Stage.World.Children[^1].Add(new Node { Anchor = Anchor.Fill, Components = [dialog] });
        PlayFrame();
        Assert.Equal(score + 12, Player.ScoreData.All_PlayerScore);
        // The reward is granted at once but may reach the current balance later, hence the sum.
        // After the change to the map it must have arrived completely.
        Assert.Equal(before + Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance);
        dialog.NextClick();
        // A second click during the transition must not pay the reward again.
        dialog.NextClick();
        PlayUntilScene(SceneNames.Map);
        Assert.Equal(before + Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void WinAnimationResetsTheLevelScore()
    {
        Player.ScoreData.PlayerScore = 12;
        LevelMaster.Instance.gamePtr.scorePack!.PlayWinAnimation();
        // The score survives 3 seconds of the animation and is cleared within the next one.
        PlayFor(3);
        Assert.Equal(12, Player.ScoreData.PlayerScore);
        PlayFor(1);
        Assert.Equal(0, Player.ScoreData.PlayerScore);
    }

    /// <summary>
    /// A curtain must be closed at the start of the change and open only after it. The button
    /// starts the fader, whose "Dark" node is active right after the click; LoadingScript is called
    /// directly and tells its state by IsVisible.
    /// </summary>
    [Fact]
    public void OtherCurtainsOpenWhenTheNextSceneIsReady()
    {
        var fader = new ScreenFader();
        var flowers = new LoadingScript();
        var button = new ButtonPlay { UsesScreenFader = true, SceneName = SceneNames.Login };
        Stage.Persistent.Add(new Canvas { DrawOrder = 80, Components = [fader, flowers, button] });
        button.OnButtonClick();
        Assert.True(fader.Node.Find("Dark")!.Active);
        PlayUntilScene(SceneNames.Login);
        PlayUntil(() => !fader.Node.Find("Dark")!.Active);
        flowers.LoadScene(SceneNames.Map);
        Assert.True(flowers.IsVisible);
        PlayUntilScene(SceneNames.Map);
        PlayUntil(() => !flowers.IsVisible);
    }

    [Fact]
    public void ButterflyIsShownDuringTheTransition()
    {
        var transition = new ButterflyMapLoading();
        var location = new ButterflyLocation();
        Stage.Persistent.Add(new Canvas { DrawOrder = 900, Components = [transition] });
        Stage.World.Children[^1].Add(new Node { Components = [location] });
        transition.LoadScene(SceneNames.Login);
        // The location is hidden as soon as loading starts, and the transition shows its own
        // butterfly until the new scene is active.
        Assert.False(location.Node.Active);
        Assert.NotNull(transition.Node.FindDeep<ButterFly>());
        PlayUntilScene(SceneNames.Login);
        PlayUntil(() => transition.Node.FindDeep<ButterFly>() is null);
    }

    [Fact]
    public void DialogAboutTheGardensLeadsThere()
    {
        var dialog = Dialogs.Open(new ActivityButterflyDialog());
        PlayUntil(() => !dialog.isAnimPlaying);
        ((Button)dialog.Node.FindDeep("Go")!).Press();
        PlayUntilScene(SceneNames.ButterflyMap);
    }

    /// <summary>
    /// Without AppliesValues neither setting has an effect. With it, Coins sets the balance to 5
    /// instead of adding 5, and does so while the node is added, as no frame is played.
    /// </summary>
    [Fact]
    public void DevelopmentOptionsNeedTheirMainSwitch()
    {
        var before = Player.CurrencyData.CurrentBalance;
        Stage.World.Add(new Node { Components = [new DevelopmentOnly { Coins = 5, ShowsLetters = true }] });
        Assert.Equal(before, Player.CurrencyData.CurrentBalance);
        Assert.False(DevelopmentOnly.LettersShown);
        Stage.World.Add(new Node { Components = [new DevelopmentOnly { AppliesValues = true, Coins = 5 }] });
        Assert.Equal(5, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>The first six bytes, "butter", have been downloaded already.</summary>
    /// <param name="range">The Content-Range header of the response.</param>
    [Theory]
    [InlineData(206, "bytes 6-8/9", "fly", "fly")]
    [InlineData(200, "", "butterfly", "fly")]
    [InlineData(416, "bytes */6", "", "")]
    [InlineData(206, "bytes 7-8/9", "ly", "Another part came")]
    [InlineData(206, "bytes 6-7/9", "fl", "Another part came")]
    [InlineData(200, "", "bee", "Another part came")]
    public void InterruptedDownloadIsContinued(int status, string range, string sent, string expected)
    {
        // The cases differ in how the server answers a request for the rest of a file of 9 bytes.
        // The part 6-8 is taken as it is, and from a full file the first six bytes are skipped. A
        // 416 that gives the size as 6 leaves nothing to fetch. A part that starts late or ends
        // early, or a file shorter than six bytes, ends in the error text.
        Stage.Web.IsOffline = false;
        Stage.Web.Serve("files.invalid", (request, _) =>
        {
            Assert.Equal("bytes=6-", request.Headers.Range!.ToString());
            var response = new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(sent) };
            if (range != "") response.Content.Headers.Add("Content-Range", range);
            return Task.FromResult(response);
        });

        var helper = new DownloadHelper();
        var results = new List<string>();
        helper.DownloadSuccess += bytes => results.Add(Encoding.UTF8.GetString(bytes));
        helper.DownloadError += results.Add;
        helper.GetBytes("http://files.invalid/word", 6);
        PlayUntil(() => results.Count > 0);
        Assert.Equal([expected], results);
    }

    [Fact]
    public void CallbackWithATimeoutIsReturnedOnce()
    {
        var timedOut = new List<string>();
        var used = new TimeOutCallback<string>(1, "used", timedOut.Add);
        var unused = new TimeOutCallback<string>(1, "unused", timedOut.Add);
        // Taking the callback hands it over once and stops its timeout. Only the unused one is
        // reported after the limit, and then it can't be taken either.
        Assert.Equal("used", used.TakeCallback());
        Assert.Null(used.TakeCallback());
        PlayFor(1.1f);
        Assert.Equal(["unused"], timedOut);
        Assert.Null(unused.TakeCallback());
    }

    /// <summary>
    /// The delay ends between 0.2 and 0.4 seconds after the panel appears. Hiding the panel frees
    /// the clicks at once, without another frame.
    /// </summary>
    [Fact]
    public void ClicksAreBlockedSoonAfterAPanelAppears()
    {
        var blocker = new Node();
        var panel = Stage.World.Add(new Node { Components = [new MapBolckDelay { BolckImage = blocker }] });
        PlayFor(0.2f);
        Assert.False(blocker.Touchable);
        PlayFor(0.2f);
        Assert.True(blocker.Touchable);
        panel.Active = false;
        Assert.False(blocker.Touchable);
    }

    [Fact]
    public void PlayTimesAreReportedInGroups()
    {
        UPlayerPrefs.SetString(PrefKeys.OnlineTimes, """{"20":10,"40":30,"60":50,"80":70}""");
        Stage.Persistent.Add(new Node { Components = [new OnlineTimes()] });
        PlayFrame();
        // One group holds three entries, so the fourth is still stored after the first frame.
        Assert.Equal("""{"80":70}""", UPlayerPrefs.GetString(PrefKeys.OnlineTimes));
        Stage.SetPaused(true);
        Stage.SetPaused(false);
        // Pausing and resuming leaves a single pair of ten-digit numbers, the length of present
        // Unix seconds; the entry "80" is gone.
        Assert.Matches("""^\{"\d{10}":\d{10}\}$""", UPlayerPrefs.GetString(PrefKeys.OnlineTimes));
    }
}
