using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>The settings of a <see cref="GameService"/>.</summary>
public sealed record ServiceOptions
{
    /// <summary>The path of the folder "content/service", which has the service's own files.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>The folder for stored data. If null, the data is lost when the process ends.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The store for the players' data. If null, a file in <see cref="DataFolder"/> is used.</summary>
    public DocumentStore? Documents { get; init; }

    /// <summary>Returns the current time. Tests can replace it.</summary>
    public Func<DateTimeOffset> Now { get; init; } = static () => DateTimeOffset.UtcNow;

    /// <summary>Whether the service runs inside the game, for a single player, and not on a server.</summary>
    public bool IsInProcess { get; init; }

    /// <summary>Receives each telemetry row and the name of its table. If null, the rows are written to one file per day.</summary>
    public Action<string, JObject>? SaveReportRow { get; init; }

    /// <summary>The maximum total size of the telemetry files, in bytes.</summary>
    public long MaxReportBytes { get; init; } = 3L << 30;

    public Action<string> Log { get; init; } = static _ => { };

    /// <summary>Logs rejected requests. They have their own log because anybody can cause many of them. If null, <see cref="Log"/> is used.</summary>
    public Action<string>? LogRejectedRequest { get; init; }
}
