using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The row of a running activity on the events panel. It leads to the activity's own panel.</summary>
public sealed class OnLineActivityItem(ActivityEnum type, Label TimeText, Node effect) : Component
{
    private static CurrentActivityData Activities => Data.CurrentActivityData;

    /// <summary>None while the map shows no activity of the kind.</summary>
    public static Node? Make(ActivityEnum type)
    {
        var (shown, title, picture, tone) = type switch
        {
            ActivityEnum.Coin => (Activities.ShowCoinItem, "Coin hunt", "Show_coin", Theme.Gold),
            ActivityEnum.Level => (Activities.ShowLevelItem, "Level race", "Show_level", Theme.Blue),
            _ => (Activities.ShowCombItem, "Combo fever", "Show_comb", Theme.Coral),
        };
        if (!shown) return null;
        var time = new Label { TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (140, -28), Size = (240, 30) };
        var glow = new Panel { Picture = "ui/glow", Size = (150, 150), Anchor = Left, X = 70 };
        var item = new OnLineActivityItem(type, time, glow);
        return new Panel($"{type}")
        {
            Picture = "ui/panel-cream", Size = (TallCard.Inside, 150),
            Children = [
                glow,
                new Panel { Picture = $"{Const.ActivitysBundleFolder}/{picture}", Size = (104, 104), Anchor = Left, X = 70 },
                new Label { Text = title, TextSize = 38, Color = tone.Dark, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (140, 20), Size = (260, 50) },
                time,
                new Button(tone, "Play", Theme.Body) { Picture = tone.Small, Size = (152, 78), Anchor = Right, X = -88, Click = item.ClickGo },
            ],
            Components = [item],
        };
    }

    public void ClickGo()
    {
        if (!Data.ProcessData.TimeServerReachAble || CUtils.GetNecessaryData((int)type) is null)
        {
            Toast.instance?.ShowMessage("No network connection detected,\n try again later.", 3, ToastPositionEnum.middle, 38);
            return;
        }
        Front.Find<MapActivityCanvas>()?.ShowPanel(type, false);
        ReportDataManager.PlayerClickPlay(type);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<bool>(GlobalEvents.ActivityPanelShow, ShowEffect);
        SetCountDown(TimeText);
    }

    protected override void OnDestroy() => SetCountDown(null);

    /// <summary>Not while a reward is shown above.</summary>
    private void ShowEffect(bool show) => effect.Active = show;

    /// <summary>The map writes into it.</summary>
    private void SetCountDown(Label? text)
    {
        if (type == ActivityEnum.Coin) Activities.CoinText = text;
        else if (type == ActivityEnum.Level) Activities.LevelText = text;
        else Activities.CombText = text;
    }
}
