namespace Quillet.Game;

/// <summary>Orders what the ad library of the desktop does, for testers.</summary>
public sealed class TestAdsDialog : Dialog
{
    protected override Node View() => new Card("Test ads", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            Switch("There are ads", HouseAds.Fill, static on => HouseAds.Fill = on),
            Switch("They fail when shown", HouseAds.Fails, static on => HouseAds.Fails = on),
            Switch("There are banners", HouseAds.HasBanner, static on => HouseAds.HasBanner = on),
            Switch("No pause between them", HouseAds.Pause == 0, static on => HouseAds.Pause = on ? 0 : HouseAds.UsualPause),
        ],
    };

    private static Row Switch(string text, bool on, Action<bool> changed)
    {
        var toggle = new Toggle { Name = text, Changed = changed };
        toggle.SetWithoutNotify(on);
        var label = new Label { Text = text, Color = Theme.Ink, Align = Align.Left, Size = (Card.Inside - toggle.Width, 60), MinTextSize = Theme.Small };
        return new Row { Width = Card.Inside, FitHeight = true, Children = [label, toggle] };
    }
}
