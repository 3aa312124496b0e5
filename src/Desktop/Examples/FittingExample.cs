/*
 * Places a card, a butterfly, a trophy and a flower, each with a different component that
 * positions it to suit the screen. A toggle at the bottom sends the global events for a banner
 * that appears or disappears, so the banner layouts can be tried without an ad.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>
/// Shows nodes whose position depends on the window's aspect ratio and on the ad banner. Try different values of the option --size.
/// </summary>
internal static class FittingExample
{
    /// <summary>
    /// The caption with the screen type is worked out once, while the tree is built, so it doesn't
    /// follow a later change of the window's size.
    /// </summary>
    public static Node Create()
    {
        // Packs a height and a uniform scale into one ScreenFit. CreateFit(110, 0.8f) gives the
        // position (0, 110) and the scale (0.8, 0.8), which draws the 460 x 300 card at 368 x 240.
        static ScreenFit CreateFit(float y, float scale = 1) => new(new(ScreenFitValue.Position, (0, y)), new(ScreenFitValue.Scale, (scale, scale)));
        var card = new Panel
        {
            Picture = "ui/card-plain", Size = (460, 300),
            Children = [new Caption($"{UIFit.GetScreenType()}", Title, Blue) { Y = 40 }, new Caption("A banner lifts this card", Small, Green) { Y = -60 }],
            Components = [new UIFit
            {
                // Each banner variant keeps the scale of its screen type and only raises the card
                // from 0 to 110.
                pad = CreateFit(0, 0.8f), padBanner = CreateFit(110, 0.8f), normalBanner = CreateFit(110),
                fullscreen = CreateFit(0, 1.15f), fullscreenBanner = CreateFit(110, 1.15f), m_HasBannerConfig = true,
            }],
        };
        return new Node
        {
            Anchor = Anchor.Fill,
            Children = [
                card,
                new Node
                {
                    Children = [new Panel { Picture = "ui/icon-butterfly", Size = (110, 110), Y = 270 }],
                    Components = [new TrackCamera { XOffset = 1.5f, YOffset = 2 }],
                },
                new Panel
                {
                    Picture = "ui/icon-trophy", Size = (110, 110), Anchor = Anchor.Bottom, Y = 260,
                    Components = [new IPhoneXAdapter { IsAtBottom = true }],
                },
                new Panel
                {
                    Picture = "ui/icon-flower", Size = (110, 110),
                    Components = [new FlowerPosSuit { pointSmall = (-1.6f, -2), pointLarge = (1.6f, -2) }],
                },
                new Toggle
                {
                    Anchor = Anchor.Bottom, Y = 130,
                    Changed = static isOn => EventDispatcher.TriggerEvent(isOn ? GlobalEvents.BannerAppeared : GlobalEvents.BannerDisaAppeared),
                },
            ],
        };
    }
}
