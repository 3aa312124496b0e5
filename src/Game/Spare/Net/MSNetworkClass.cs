namespace Quillet.Game;

public enum MSNetworkClassStatus { Loading, Complete }

/// <summary>Sends a form to a server, and receives a text.</summary>
public sealed class MSNetworkClass
{
    public MSNetworkClassStatus m_netStatus { get; private set; }
    public Action<string>? m_OnErrorAction { get; set; }
    public Action<string>? m_OnSuccessAction { get; set; }

    /// <summary>Sends the form. If there are no parameters, does nothing and calls no callback.</summary>
    public void HttpPostRequest(string url, IReadOnlyDictionary<string, string>? parameters)
    {
        if (parameters is not { Count: > 0 }) return;
        Stage.Web.Send(new Request(url) { Form = [.. parameters.Select(static field => (field.Key, field.Value))] }, response =>
        {
            m_netStatus = MSNetworkClassStatus.Complete;
            if (response.Succeeded) m_OnSuccessAction?.Invoke(response.Text);
            else
            {
                KeelLog.Log.Info("HttpAsyDownload download failed!\nMessage:" + response.Error);
                m_OnErrorAction?.Invoke(response.Error!);
            }
        });
    }
}
