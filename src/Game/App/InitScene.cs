/*
 * Adds the lasting nodes to Stage.Persistent and returns the loading screen as a separate canvas.
 * The Main component on that canvas then drives the progress display and opens the next scene.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Builds the first scene, which shows the progress of the start. Also creates the nodes that continue to exist when the scene changes.
/// </summary>
public static class InitScene
{
    public static Node Build(string? testLevel)
    {
        Stage.Persistent.Add(new Canvas("StaticUI") { DrawOrder = 90, Components = [new StaticUI()] });
        // Facade looks for a node with exactly this name and creates an empty one if it finds
        // none. SceneArrival also expects AppConnectSer on it.
        Stage.Persistent.Add(new Node("GameManager")
        {
            Components = [new ConsoleManager { OpenActivity = true }, new RewardUtils(), new AppConnectSer(), new StartApp(), new StorageErrorNotifier()],
        });
        Stage.Persistent.Add(new Node(nameof(AppsFlyerTrackerCallbacks)) { Components = [new AppsFlyerTrackerCallbacks()] });
        Stage.Persistent.Add(new Node("Audio") { Components = [new Sound(), new Music()] });

        // Kept in variables because the same objects are both shown in the tree and updated by
        // Main.
        var bar = new Meter { Picture = "ui/track-dark", BarPicture = "ui/fill-gold", Size = (400, 34) };
        var percent = new Caption("", Theme.Body, Theme.Blue);
        var text = new Caption("LOADING", Theme.Heading, Theme.Green) { Y = 52 };
        return new Canvas
        {
            Children = [
                Valley.Create(), Wordmark.Create(),
                new Node("Progress") { Anchor = At(0.5f, 0.4f), Y = -296, Children = [text, bar, percent] },
                new SceneOverlay(),
            ],
            Components = [new Main(testLevel) { LoadingBar = bar, progressText = percent, loadingText = text }],
        };
    }
}
