/*
 * Loads the bowl, its walls and the things once from the content below the root, then uses them
 * for name checks and for each simulated game.
 */
using Quillet.Engine;
using Quillet.Game.Bowl;

namespace Quillet.Tools.Puzzles.Bowl;

/// <summary>The 3D models from the content, to simulate games with them.</summary>
internal sealed class BowlModels(string root)
{
    /// <summary>
    /// The file name without its extension is the kind that levels refer to: duck.model becomes
    /// "duck".
    /// </summary>
    private readonly Dictionary<string, Model> models = Directory.EnumerateFiles(Path.Combine(root, "content", "tile3d", "common"), "*.model")
        .ToDictionary(static file => Path.GetFileNameWithoutExtension(file), static file => Model.Read(File.ReadAllBytes(file)));
    private readonly Model bowl = Model.Read(File.ReadAllBytes(Path.Combine(root, "content", "tile3d", "bowl.model")));
    private readonly Model walls = Model.Read(File.ReadAllBytes(Path.Combine(root, "content", "tile3d", "walls.model")));

    public IReadOnlyCollection<string> Kinds => models.Keys;

    public bool Has(string kind) => models.ContainsKey(kind);

    /// <summary>
    /// Each game gets its own physics but shares the loaded models, also between parallel
    /// simulations.
    /// </summary>
    public Tile3dController CreateGame(Random chance) => new(new BowlPhysics(bowl, walls), models.GetValueOrDefault, chance);
}
