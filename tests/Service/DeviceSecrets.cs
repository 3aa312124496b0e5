using System.Text;
using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>Registers devices with the service when they are first used, and keeps their secrets.</summary>
internal sealed class DeviceSecrets
{
    private readonly Dictionary<string, string> headers = [];

    /// <summary>Returns the authorisation header for requests from a device.</summary>
    public string GetHeader(GameService service, string device)
    {
        if (headers.TryGetValue(device, out var header)) return header;
        var response = service.Handle(new("POST", PlayerEndpoints.SecretPath, "", "{}"), TestContext.Current.CancellationToken).Result;
        header = ServiceRequest.BearerPrefix + JsonConvert.DeserializeObject<SecretResponse>(Encoding.UTF8.GetString(response.Bytes))!.Secret;
        headers.Add(device, header);
        return header;
    }
}
