namespace Quillet.Engine;

/// <summary>The arguments of <see cref="Stage.Open"/>.</summary>
public sealed record StageOptions
{
    /// <summary>The folder in which the player's data is saved.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder of the game's assets; null to look for it with <see cref="Bundles.FindRoot"/>.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Seed of <see cref="Stage.Random"/>; null for different random numbers in each run.</summary>
    public int? Seed { get; init; }

    /// <summary>Date and time at which the game's clock starts; null for the computer's time.</summary>
    public DateTimeOffset? Now { get; init; }

    /// <summary>Whether to run without a window, sound and network. The clock is then always deterministic.</summary>
    public bool IsHeadless { get; init; }

    /// <summary>Whether the date and time only advance with the frames. Each run of the game is then the same.</summary>
    public bool IsDeterministic { get; init; }

    /// <summary>The size of the screen in pixels.</summary>
    public Vec2 Size { get; init; } = Canvas.WordGameSize;
}
