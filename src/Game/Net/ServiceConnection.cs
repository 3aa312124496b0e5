using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The game's way to its service. As a rule that lives in this process: the same requests reach it, without a network or a port.
/// It opens with the first of them.
/// </summary>
public sealed class ServiceConnection : Component
{
    /// <summary>No computer can have this name.</summary>
    private const string Host = "service.invalid";

    private static readonly PerStage<string> address = new(static () => $"http://{Host}");

    private readonly Lock door = new();
    private readonly Action<string, JObject> rows = ReportFile.CreateRowWriter();
    private GameService? service;
    private volatile string? damaged;

    public static string Address => address.Value;

    /// <summary>The one in this process, for whoever orders faults of it; none if the game goes to another.</summary>
    public static GameService? LocalService => Stage.Persistent.FindDeep<ServiceConnection>()?.Opened();

    /// <summary>The folder in which its documents lie that were damaged at this start; null as a rule.</summary>
    public static string? DamagedFolder => Stage.Persistent.FindDeep<ServiceConnection>()?.damaged;

    public static bool IsLocal => Stage.Persistent.FindDeep<ServiceConnection>() is not null;

    /// <summary>Whether that address is the service in this process.</summary>
    public static bool IsLocalAddress(string url) => url.Contains(Host);

    /// <param name="elsewhere">The address of another one; that of the settings if left out, where they name one host for all.</param>
    public static void Open(string? elsewhere = null)
    {
        if (Const.CreateUrl("https", Settings.CloudHost, "") is { Length: > 0 } host && host == Const.CreateUrl("https", Settings.ApiHost, "")) elsewhere ??= host;
        if (elsewhere is not null) address.Value = elsewhere;
        else Stage.Persistent.Add(new Node("Service") { Components = [new ServiceConnection()] });
    }

    protected override void OnCreate() => Stage.Web.Serve(Host, (request, limit) => Opened().Send(request, limit));

    protected override void OnDestroy()
    {
        lock (door) service?.Dispose();
    }

    /// <summary>Where it can't open, such as on a full disk, the next question tries again.</summary>
    private GameService Opened()
    {
        lock (door) return service ??= Make();
    }

    /// <summary>One whose documents are damaged begins anew, or it would never answer again.</summary>
    private GameService Make()
    {
        var folder = Path.Combine(Stage.DataFolder, "service");
        try { return Make(folder); }
        catch (InvalidDataException error)
        {
            damaged = SafeFile.SetAside(folder);
            Log.Warn($"{error.Message} It is kept in {damaged}, and the service begins anew");
            return Make(folder);
        }
    }

    private GameService Make(string folder)
    {
        var clock = Stage.Clock;
        return new(new()
        {
            ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), DataFolder = folder, Now = () => clock.UtcNow,
            // What fails here is nobody else's fault, so a release says it too.
            IsInProcess = true, SaveReportRow = rows, Log = Log.Warn, LogRejectedRequest = static line => KeelLog.Log.Info(line),
        });
    }
}
