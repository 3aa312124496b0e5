namespace Quillet.Game;

/// <summary>Where the levels of the word game are played.</summary>
public static class PlayScene
{
    public static Node Build() => new Canvas
    {
        Children = [new Panel { Anchor = Anchor.Fill, Picture = "background/1_1_1", Fit = PictureFit.Cover }],
    };
}
