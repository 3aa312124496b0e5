using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Connects the game to its service. By default, the service runs inside the game. Requests to a special host name are then passed to it without using
/// the network.
/// </summary>
public sealed class ServiceConnection : Component
{
    /// <summary>The host name that stands for the service inside the game. No real computer can have a name that ends with ".invalid".</summary>
    private const string LocalHost = "service.invalid";

    private static readonly PerStage<string> AddressPerStage = new(static () => $"http://{LocalHost}");

    private readonly Lock serviceLock = new();
    private readonly Action<string, JObject> saveReportRow = ReportFile.CreateRowWriter();
    private GameService? service;
    private volatile string? damagedFolder;

    public static string Address => AddressPerStage.Value;

    /// <summary>
    /// The service that runs inside the game; null if the game uses a server. Only for tests, and for robots that play the game automatically.
    /// </summary>
    public static GameService? LocalService => Current?.GetService();

    /// <summary>The folder to which damaged data of the service was moved at the start; null if the data was fine.</summary>
    public static string? DamagedFolder => Current?.damagedFolder;

    public static bool IsLocal => Current is not null;

    /// <summary>The component that runs the service inside the game; null if the game uses a server.</summary>
    private static ServiceConnection? Current => Stage.Persistent.FindDeep<ServiceConnection>();

    /// <summary>Whether an address belongs to the service inside the game.</summary>
    public static bool IsLocalAddress(string url) => url.Contains(LocalHost);

    /// <param name="serverAddress">
    /// The address of a server. If null, the host in the settings is used, provided that all endpoints have the same host. Otherwise, the service
    /// runs inside the game.
    /// </param>
    public static void Open(string? serverAddress = null)
    {
        var address = serverAddress ?? FindConfiguredServer();
        if (address is not null) AddressPerStage.Value = address;
        else Stage.Persistent.Add(new Node("Service") { Components = [new ServiceConnection()] });
    }

    private static string? FindConfiguredServer()
    {
        var cloudAddress = Const.CreateUrl("https", Settings.CloudHost, "");
        var apiAddress = Const.CreateUrl("https", Settings.ApiHost, "");
        return cloudAddress != "" && cloudAddress == apiAddress ? cloudAddress : null;
    }

    protected override void OnCreate() => Stage.Web.Serve(LocalHost, (request, cancellation) => GetService().Send(request, cancellation));

    protected override void OnDestroy()
    {
        lock (serviceLock) service?.Dispose();
    }

    /// <summary>Returns the service, which is created at the first call. If that fails, the next call tries again.</summary>
    private GameService GetService()
    {
        lock (serviceLock)
        {
            service ??= CreateService();
            return service;
        }
    }

    /// <summary>
    /// Creates the service. If its stored data is damaged, the data is moved to another folder and the service starts without it. Otherwise, the
    /// service could never start again.
    /// </summary>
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
            // The service runs inside the game, so its errors are logged like the game's own, even in release builds.
            Log = Log.Warn, LogRejectedRequest = static line => KeelLog.Log.Info(line),
        });
    }
}
