/*
 * Posts a body straight to GameService.Handle with the secret as a bearer token and blocks until
 * the result is there, so that synchronous tests get the status and decoded text; PostJson
 * serializes its content and goes through Post.
 */
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Sends requests to a service in this process.</summary>
internal static class ServiceExtensions
{
    public static (int Status, string Text) Post(this GameService service, string secret, string path, string body)
    {
        var request = new ServiceRequest("POST", path, "", body) { Authorization = ServiceRequest.BearerPrefix + secret };
        var response = service.Handle(request, TestContext.Current.CancellationToken).Result;
        return (response.Status, Encoding.UTF8.GetString(response.Bytes));
    }

    public static (int Status, string Text) PostJson(this GameService service, string secret, string path, object content) =>
        service.Post(secret, path, JsonConvert.SerializeObject(content));
}
