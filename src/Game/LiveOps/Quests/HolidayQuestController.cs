namespace Quillet.Game;

/// <summary>The tasks of a holiday. There is none yet.</summary>
public sealed class HolidayQuestController : CommonController
{
    /// <summary>Finished tasks whose reward waits.</summary>
    public int HasTaskItemWaitClaim => 0;
}
