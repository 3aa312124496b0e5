namespace Quillet.Game;

/// <summary>How often and when the player was asked about notifications.</summary>
public sealed class PushNotificationData : IData
{
    public void Initilize() { }
}
