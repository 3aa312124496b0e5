namespace Quillet.Service;

/// <summary>Thrown if the client sent an invalid request.</summary>
/// <param name="message">Written to the log, but not sent to the client.</param>
/// <param name="responseText">The text that the client receives.</param>
public sealed class BadRequestException(string message, string responseText = "This can't be answered") : Exception(message)
{
    public string ResponseText => responseText;
}
