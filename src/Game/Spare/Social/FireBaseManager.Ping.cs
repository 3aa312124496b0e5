namespace Quillet.Game;

// Checks the connection to the service.
public sealed partial class FireBaseManager
{
    private const int PingTimeoutSeconds = 2;

    /// <summary>Logs whether the service can be reached. An error response counts as reached.</summary>
    public void PingConnect() => Stage.Web.Send(new Request(ServiceConnection.Address) { TimeoutSeconds = PingTimeoutSeconds }, static response =>
        KeelLog.Log.Info(response.Status > 0 ? "连接成功" : "连接失败 : " + response.Error));
}
