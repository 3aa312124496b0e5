/*
 * Builds a card of switches that start from the current values in TestAdLibrary and write each
 * change straight back, so there is no step to confirm or undo.
 */
namespace Quillet.Game;

/// <summary>Lets testers change how <see cref="TestAdLibrary"/> behaves.</summary>
public sealed class TestAdsDialog : Dialog
{
    protected override Node CreateView() => new Card("Test ads", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            CreateSwitch("There are ads", TestAdLibrary.HasAds, static on => TestAdLibrary.HasAds = on),
            CreateSwitch("They fail when shown", TestAdLibrary.ShouldFail, static on => TestAdLibrary.ShouldFail = on),
            CreateSwitch("There are banners", TestAdLibrary.HasBanner, static on => TestAdLibrary.HasBanner = on),
            CreateSwitch("No pause between them", TestAdLibrary.PauseMinutes == 0,
                static on => TestAdLibrary.PauseMinutes = on ? 0 : TestAdLibrary.DefaultPauseMinutes),
        ],
    };

    private static Row CreateSwitch(string text, bool isOn, Action<bool> onChanged)
    {
        var toggle = new Toggle { Name = text, Changed = onChanged };
        // Changed must not run here, because it writes to the library. With a pause of 5 minutes,
        // the last switch starts off, and a call would replace the 5 with 20.
        toggle.SetWithoutNotify(isOn);
        var label = new Label { Text = text, Color = Theme.Ink, Align = Align.Left, Size = (Card.InnerWidth - toggle.Width, 60), MinTextSize = Theme.Small };
        return new Row { Width = Card.InnerWidth, FitHeight = true, Children = [label, toggle] };
    }
}
