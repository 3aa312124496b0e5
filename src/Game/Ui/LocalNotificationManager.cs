/*
 * Adds no behavior of its own to Component.
 */
namespace Quillet.Game;

public sealed class LocalNotificationManager : Component;
