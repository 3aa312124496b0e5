namespace Quillet.Game;

/// <summary>
/// Finds what there is one of on the screen: <c>Front.Find&lt;Toast&gt;()</c>. It is that of the scene in front, and that of the
/// scene below again when the front one goes. Where no scene brings one, it is that which outlives them.
/// </summary>
public static class SceneComponents
{
    public static T? Find<T>() where T : Component => Seen<T>.Find();

    private static class Seen<T> where T : Component
    {
        private static readonly PerStage<(T? One, Node? Scene)> last = new();

        public static T? Find()
        {
            var scenes = Stage.World.Children;
            var scene = scenes.Count > 0 ? scenes[^1] : null;
            if (last.Value is { One: { Destroyed: false } one } seen && seen.Scene == scene) return one;
            var found = Search(scenes) ?? Stage.Persistent.FindDeep<T>(hidden: true);
            last.Value = (found, scene);
            return found;
        }

        private static T? Search(IReadOnlyList<Node> scenes)
        {
            for (var i = scenes.Count - 1; i >= 0; i--)
                if (scenes[i].FindDeep<T>(hidden: true) is { } found) return found;
            return null;
        }
    }
}
