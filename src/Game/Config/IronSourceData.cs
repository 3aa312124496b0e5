namespace Quillet.Game;

/// <summary>The server's main configuration.</summary>
public sealed class IronSourceData
{
    /// <summary>The share of new players whose reports go into detail.</summary>
    public float ReportProbability = 0.3f;
}
