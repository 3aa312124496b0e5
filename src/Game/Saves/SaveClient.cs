using Quillet.Service;

namespace Quillet.Game;

/// <summary>Sends saved games to the service, and counts the requests that haven't ended yet.</summary>
internal sealed class SaveClient
{
    private int pendingRequests;

    public bool HasPendingRequests => pendingRequests > 0;

    /// <param name="logName">The name of the request in the log.</param>
    /// <param name="action">The reason for the request. Only used for telemetry.</param>
    /// <param name="onCompleted">Called with the response, or with null and an error message.</param>
    public void Send<T>(string path, string logName, SyncData save, string action, Action<T?, string> onCompleted) where T : class
    {
        pendingRequests++;
        new SaveRequest<T>(path, logName, save, action, OnCompleted).Send();

        void OnCompleted(T? response, string error)
        {
            pendingRequests--;
            onCompleted(response, error);
        }
    }
}
