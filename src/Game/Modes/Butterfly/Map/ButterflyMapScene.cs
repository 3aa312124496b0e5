using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The gardens of the butterfly mode, a page for each.</summary>
public static class ButterflyMapScene
{
    private const float Above = 160, Below = 170;

    public static Node Build()
    {
        var land = new Panel("Land") { Anchor = Fill, Fit = PictureFit.Cover, Picture = "background/butterfly_1_1" };
        var balance = CoinBalance.MakeDoor();
        balance.Position = CoinBalance.Corner;
        var title = new Caption("", Theme.Heading, Theme.Purple) { Name = "Garden", Y = -66, Anchor = Top };
        var pages = new PageScrollView { Name = "Pages", Anchor = Fill, Size = (0, -Above - Below), Y = (Below - Above) / 2 };
        var back = Round("Back", "ui/home", Theme.Blue, BottomLeft, (84, 90));
        var previous = Round("Previous", "ui/arrow-left", Theme.Purple, Bottom, (-100, 90));
        var next = Round("Next", "ui/arrow-right", Theme.Purple, Bottom, (100, 90));
        var number = new Label("Number") { Anchor = Bottom, Y = 90, TextSize = Theme.Heading, Size = (110, 50) };
        var mask = new Node("Mask") { Anchor = Fill, Touchable = true };
        var controller = new ButterflyMapNewController { pageView = pages, prevBtn = previous, nextBtn = next, title = title, subworldText = number, BackBtn = back, mask = mask };
        (previous.Click, next.Click, back.Click) = (controller.ClickPrev, controller.ClickNext, controller.QuitButterFly);
        return new Node("Gardens")
        {
            Children = [
                new Canvas("Ground")
                {
                    Children = [
                        land,
                        new Panel("Shade") { Anchor = Fill, Color = "#0b2f4a40" },
                        pages,
                        title,
                        new Node("Balance") { Anchor = TopRight, Children = [balance] },
                        LifeComponent.Make(TopLeft, (134, -66)),
                        previous, next, number, mask, back,
                    ],
                    Components = [controller],
                },
                new SceneOverlay(),
            ],
        };
    }

    private static Button Round(string name, Picture icon, Tone tone, Anchor anchor, Vec2 place) =>
        new() { Name = name, Picture = tone.Round, Icon = icon, IconSize = 46, Size = (96, 96), Anchor = anchor, Position = place, Sound = "" };
}
