namespace Quillet.Service;

/// <summary>Thrown if a request has no valid secret. The message is sent to the client.</summary>
public sealed class UnauthorizedRequestException(string message = "Nobody knows who asks") : Exception(message);
