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
                card.Appear(gained: true);
                yield return Wait.Seconds(0.8f);
                card.CountUp(1280, 1312);
                yield return Wait.Seconds(5);
            }
        }
    }

    /// <summary>Shows the cells of a tutorial: letters fly into them, and then a hint reveals the last letter.</summary>
    public static Node CreateGuideCells()
    {
        const string word = "QUILL";
        var wordPreview = new Node("Word") { Y = 190 };
        var flightNode = new Node("Air");
        var coinIcon = new Panel { Picture = "ui/icon-coin", Size = (60, 60), Position = (240, 250) };
        var row = new Row { FitWidth = true, FitHeight = true, Spacing = 10 };
        var cells = word.Select((letter, i) => CreateCell($"{letter}", i)).ToArray();
        foreach (var cell in cells) row.Add(cell.Node);
        var page = new Panel { Picture = "ui/card-plain", Size = (640, 700), Children = [row, wordPreview, coinIcon, flightNode] };
        page.AddComponent(new CoroutineOnStart(Play));
        return page;

        GuideCell CreateCell(string letter, int index)
        {
            var text = new Label { TextSize = 60, Color = Ink };
            var coin = new Panel { Picture = "ui/icon-coin", Size = (50, 50), Active = false };
            var tile = new Panel { Picture = "ui/cell-body", Color = Green, Anchor = Anchor.Fill, Active = false };
            var cell = new GuideCell
            {
                Letter = letter, cellIndex = index, letterText = text, Coin = coin, AnswerImage = tile,
                TextPreviewTrans = wordPreview, rubyBalance = coinIcon, flyMidTrans = flightNode,
            };
            _ = new Panel { Picture = "ui/cell-empty", Size = (96, 96), Children = [tile, coin, text], Components = [cell] };
            return cell;
        }

        IEnumerator<Wait> Play()
        {
            while (true)
            {
                foreach (var cell in cells[..^1]) cell.AnswerAnimate(cell.cellIndex);
                yield return Wait.Seconds(0.9f);
                cells[^1].ShowHint(wordPreview);
                yield return Wait.Seconds(3);
                foreach (var cell in cells)
                {
                    cell.HideText();
                    cell.AnswerImage.Active = false;
                }
                yield return Wait.Seconds(0.5f);
            }
        }
    }

    public static Node CreateBlur()
    {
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
        title.AddComponent(new CallOnStart(title.Get<LoginBgController>()!.Appear));
        return title;
    }

    public static Node CreateShareDialog()
    {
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
        gear.Add<Animator>().Add("turn", () => new Sequence(gear).Append(gear.PunchRotation(20, 0.5f)))
            .PlayOnFlag("IsPlay", true, "turn").PlayOnFlag("IsPlay", false, "turn");
        Node[] hiddenButtons = [new Button(Blue, "Sound") { Y = -130, Active = false }, new Button(Green, "Music") { Y = -250, Active = false }];
        var settingsButton = new ButtonSetting { settingAndroid = gear, androidObjs = hiddenButtons };
        gear.Click = settingsButton.OnClick;
        return new Node { Children = [gear, .. hiddenButtons], Components = [settingsButton, new CallOnStart(gear.Press)] };
    }

    private sealed class CoroutineOnStart(Func<IEnumerator<Wait>> createSteps) : Component
    {
        protected override void OnStart() => StartCoroutine(createSteps());
    }
}
