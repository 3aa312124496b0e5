namespace Quillet.Game;

/// <summary>
/// Finds a component that each scene has at most once, as in <c>SceneComponents.Find&lt;Toast&gt;()</c>. The scene in front is searched first. The
/// nodes that persist when the scene changes are searched last.
/// </summary>
public static class SceneComponents
{
    public static T? Find<T>() where T : Component => ComponentCache<T>.Find();

    private static class ComponentCache<T> where T : Component
    {
        /// <summary>
        /// The component that was found last, and the scene that was in front at that time. Avoids searching again while both still exist.
        /// </summary>
        private static readonly PerStage<(T? Component, Node? FrontScene)> LastResultPerStage = new();

        public static T? Find()
        {
            var scenes = Stage.World.Children;
            var frontScene = scenes.Count > 0 ? scenes[^1] : null;
            if (LastResultPerStage.Value is { Component: { IsDestroyed: false } cached } && LastResultPerStage.Value.FrontScene == frontScene) return cached;
            var found = Search(scenes) ?? Stage.Persistent.FindDeep<T>(includeInactive: true);
            LastResultPerStage.Value = (found, frontScene);
            return found;
        }

        private static T? Search(IReadOnlyList<Node> scenes)
        {
            for (var i = scenes.Count - 1; i >= 0; i--)
                if (scenes[i].FindDeep<T>(includeInactive: true) is { } found) return found;
            return null;
        }
    }
}
