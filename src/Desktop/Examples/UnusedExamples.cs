/*
 * Builds a node for each screen or effect and makes the calls that set it in motion. Coroutines
 * replay the win card and the blur in a loop, `CallOnStart` makes a single call at the start, and
 * dialogs are handed to `OverlayExamples.CreateDialogPage`. Methods that load texts or player data
 * do so before they create the screen.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows screens and effects that players can't see at present, because nothing in the game opens them.</summary>
internal static class UnusedExamples
{
    public static Node CreateWinCard()
    {
        ToolExamples.LoadTexts();
        var card = new WinCard(12, 1280);
        card.VideoButton.Text = "+25";
        card.VideoButton.Active = true;
        card.AddComponent(new CoroutineOnStart(Play));
        return card;

        IEnumerator<Wait> Play()
        {
            while (true)
            {
                // The count begins at 1280, the number that the card was created with, and adds
                // 32. The same card appears again in each round, after 5.8 seconds.
                card.Appear(gained: true);
                yield return Wait.Seconds(0.8f);
                card.CountUp(1280, 1312);
                yield return Wait.Seconds(5);
            }
        }
    }

    public static Node CreateBlur()
    {
        // The page shows this effect and `BackgroundBlur` controls it, so both must get the same
        // instance.
        var effect = new RapidBlurEffect();
        var page = new Node
        {
            Anchor = Anchor.Fill,
            Children = [new Panel { Picture = "ui/icon-gift", Size = (260, 260) }, effect],
            Components = [new BackgroundBlur { blurEffectScript = effect, blurSpeed = 0.2f }],
        };
        page.AddComponent(new CoroutineOnStart(Play));
        return page;

        static IEnumerator<Wait> Play()
        {
            while (true)
            {
                yield return Wait.Seconds(0.3f);
                // `Play` has no reference to the page and reaches it only through this global
                // event. The type arguments are written out because the compiler can't infer
                // `Action?` from null.
                EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.Blur, null);
                yield return Wait.Seconds(2);
                EventDispatcher.TriggerEvent<BlurType, Action?>(GlobalEvents.BlurEffect, BlurType.DisBlur, null);
                yield return Wait.Seconds(1);
            }
        }
    }

    public static Node CreateAlternatingButtons()
    {
        var first = new Button(Green, "Play");
        // With a horizontal scale of 0, the second button has no width at first, so only "Play" is
        // visible.
        var second = new Button(Purple, "Level 12") { Scale = (0, 1) };
        return new Node { Children = [first, second], Components = [new RoadToButtonScripts { RoadToXButton1 = first, RoadToXButton2 = second }] };
    }

    public static Node CreateLoadingSign()
    {
        var loading = new Loading();
        return new Node { Components = [loading, new CallOnStart(loading.ShowLoading)] };
    }

    public static Node CreateTitle()
    {
        var title = LoginBgController.Create();
        // The component is looked up now, and only `Appear` waits for the start. If the title had
        // no such component, this line would fail, not the later call.
        title.AddComponent(new CallOnStart(title.Get<LoginBgController>()!.Appear));
        return title;
    }

    public static Node CreateShareDialog()
    {
        // The dialog is created inside the lambda, which can only run after this call, so the
        // player's data is loaded by then.
        OfferExamples.LoadPlayerData();
        return OverlayExamples.CreateDialogPage(static () => new ShareScreenDialog());
    }

    public static Node CreateSettingsDialog()
    {
        OfferExamples.LoadPlayerData();
        return OverlayExamples.CreateDialogPage(static () => new SettingDialog());
    }

    public static Node CreateBeeGuide()
    {
        OfferExamples.LoadPlayerData();
        return OverlayExamples.CreateDialogPage(static () => new BeeGuideDialog());
    }

    public static Node CreateUnfoldingGear()
    {
        var gear = new Button { Picture = Gold.Round, Icon = "ui/icon-gear", Size = (110, 110) };
        // `ButtonSetting` sets the flag while the buttons are visible. The gear turns at each change.
        gear.Add<Animator>().Add("turn", () => new Sequence(gear).Append(gear.PunchRotation(20, 0.5f)))
            .PlayOnFlag("IsPlay", true, "turn").PlayOnFlag("IsPlay", false, "turn");
        // `ButtonSetting` and the returned node share these buttons. They begin inactive, so only
        // the gear is visible at first.
        Node[] hiddenButtons = [new Button(Blue, "Sound") { Y = -130, Active = false }, new Button(Green, "Music") { Y = -250, Active = false }];
        var settingsButton = new ButtonSetting { settingAndroid = gear, androidObjs = hiddenButtons };
        // Assigned last because the two need each other: `ButtonSetting` takes the gear, and the
        // gear calls its `OnClick`. `CallOnStart` below presses the gear once without the player.
        gear.Click = settingsButton.OnClick;
        return new Node { Children = [gear, .. hiddenButtons], Components = [settingsButton, new CallOnStart(gear.Press)] };
    }
}
