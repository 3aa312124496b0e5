namespace Quillet.Game;

public enum MSNetworkClassStatus { Loading, Complete }

/// <summary>Sends a form to a server, and receives a text.</summary>
public sealed class MSNetworkClass
{
    public MSNetworkClassStatus Status { get; private set; }

    /// <summary>Called with the error message.</summary>
    public Action<string>? OnError { get; set; }

    /// <summary>Called with the text of the response.</summary>
    public Action<string>? OnSuccess { get; set; }

    /// <summary>Sends the form. If it has no fields, does nothing and calls no callback.</summary>
    public void SendForm(string url, IReadOnlyDictionary<string, string>? fields)
    {
        if (fields is not { Count: > 0 }) return;
        Stage.Web.Send(new Request(url) { Form = [.. fields.Select(static field => (field.Key, field.Value))] }, OnResponse);
    }

    private void OnResponse(Request response)
    {
        Status = MSNetworkClassStatus.Complete;
        if (response.Succeeded)
        {
            OnSuccess?.Invoke(response.Text);
            return;
        }
        KeelLog.Log.Info("HttpAsyDownload download failed!\nMessage:" + response.Error);
        OnError?.Invoke(response.Error!);
    }
}
