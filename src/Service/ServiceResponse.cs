/*
 * Holds a response as finished bytes: the helpers encode text and JSON as UTF-8, and NotFound is
 * one shared instance whose bytes must stay unchanged.
 */
using System.Text;
using Newtonsoft.Json;

namespace Quillet.Service;

public sealed record ServiceResponse(int Status, byte[] Bytes, string ContentType = "application/json")
{
    public static ServiceResponse NotFound { get; } = Text("There is nothing here", 404);

    public static ServiceResponse Json(object value) => new(200, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(value)));

    public static ServiceResponse Text(string text, int status = 200) => new(status, Encoding.UTF8.GetBytes(text), "text/plain");
}
