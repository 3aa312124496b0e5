using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Connects the game with its service. By default, the service runs in the game's own process: requests to a special host are passed to it
/// without a network. It is created with the first request.
/// </summary>
public sealed class ServiceConnection : Component
{
    /// <summary>The top-level domain "invalid" is reserved, so no real computer can have this name.</summary>
    private const string LocalHost = "service.invalid";

    private static readonly PerStage<string> AddressPerStage = new(static () => $"http://{LocalHost}");

    private readonly Lock serviceLock = new();
    private readonly Action<string, JObject> saveReportRow = ReportFile.CreateRowWriter();
    private GameService? service;
    private volatile string? damagedFolder;

    public static string Address => AddressPerStage.Value;

    /// <summary>The service, if it runs in this process; null if the game uses a server. For tests and robots.</summary>
    public static GameService? LocalService => Stage.Persistent.FindDeep<ServiceConnection>()?.GetService();

    /// <summary>Where the service's data was moved because it was damaged when the game started; null if it wasn't.</summary>
    public static string? DamagedFolder => Stage.Persistent.FindDeep<ServiceConnection>()?.damagedFolder;

    public static bool IsLocal => Stage.Persistent.FindDeep<ServiceConnection>() is not null;

    /// <summary>Whether an address belongs to the service in this process.</summary>
    public static bool IsLocalAddress(string url) => url.Contains(LocalHost);

    /// <param name="serverAddress">
    /// The address of a server. If it is null and the settings have the same host for all endpoints, that host is used. Otherwise the service
    /// runs in this process.
    /// </param>
    public static void Open(string? serverAddress = null)
    {
        var cloudAddress = Const.CreateUrl("https", Settings.CloudHost, "");
        var apiAddress = Const.CreateUrl("https", Settings.ApiHost, "");
        if (cloudAddress != "" && cloudAddress == apiAddress) serverAddress ??= cloudAddress;
        if (serverAddress is not null) AddressPerStage.Value = serverAddress;
        else Stage.Persistent.Add(new Node("Service") { Components = [new ServiceConnection()] });
    }

    protected override void OnCreate() => Stage.Web.Serve(LocalHost, (request, cancellation) => GetService().Send(request, cancellation));

    protected override void OnDestroy()
    {
        lock (serviceLock) service?.Dispose();
    }

    /// <summary>Creates the service if needed. If that fails, such as on a full disk, the next request tries again.</summary>
    private GameService GetService()
    {
        lock (serviceLock)
        {
            service ??= CreateService();
            return service;
        }
    }

    /// <summary>If the stored data is damaged, it is moved away and the service starts without data. Otherwise it could never start again.</summary>
    private GameService CreateService()
    {
        var folder = Path.Combine(Stage.DataFolder, "service");
        try { return CreateService(folder); }
        catch (InvalidDataException error)
        {
            damagedFolder = SafeFile.SetAside(folder);
            Log.Warn($"{error.Message} The data was moved to {damagedFolder}, and the service starts without data");
            return CreateService(folder);
        }
    }

    private GameService CreateService(string folder)
    {
        var clock = Stage.Clock;
        return new(new()
        {
            ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), DataFolder = folder, Now = () => clock.UtcNow,
            IsInProcess = true, SaveReportRow = saveReportRow,
            // Errors of the service are errors of the game here, so they are logged in release builds, too.
            Log = Log.Warn, LogRejectedRequest = static line => KeelLog.Log.Info(line),
        });
    }
}
