namespace Quillet.Game;

/// <summary>The first scene. It also brings what outlives it.</summary>
public static class InitScene
{
    public static Node Build(string? testLevel)
    {
        Stage.Kept.Add(new Canvas("StaticUI") { Components = [new StaticUI()] });
        Stage.Kept.Add(new Node("GameManager")
        {
            Components = [new ConsoleManager { OpenActivity = true }, new RewardUtils(), new AppConnectSer(), new StartApp()],
        });
        Stage.Kept.Add(new Node("Audio") { Components = [new Sound(), new Music()] });
        return new Canvas
        {
            Children =
            [
                new Panel { Anchor = Anchor.Fill, Color = "#3f7fc4" },
                new Label { Text = "LOADING...", TextSize = 44 },
            ],
            Components = [new Main(testLevel)],
        };
    }
}
