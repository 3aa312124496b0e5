namespace Quillet.Game;

public enum MSNetworkClassStatus { Loading, Complete }

/// <summary>One form sent to a server, with a text for an answer.</summary>
public sealed class MSNetworkClass
{
    public MSNetworkClassStatus m_netStatus { get; private set; }
    public Action<string>? m_OnErrorAction { get; set; }
    public Action<string>? m_OnSuccessAction { get; set; }

    /// <summary>Without parameters nothing is sent, and nobody is called.</summary>
    public void HttpPostRequest(string url, IReadOnlyDictionary<string, string>? parameters)
    {
        if (parameters is not { Count: > 0 }) return;
        Stage.Web.Send(new Request(url) { Form = [.. parameters.Select(static field => (field.Key, field.Value))] }, answer =>
        {
            m_netStatus = MSNetworkClassStatus.Complete;
            if (answer.Succeeded) m_OnSuccessAction?.Invoke(answer.Text);
            else
            {
                KeelLog.Log.Info("HttpAsyDownload download failed!\nMessage:" + answer.Error);
                m_OnErrorAction?.Invoke(answer.Error!);
            }
        });
    }
}
