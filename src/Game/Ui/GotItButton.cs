namespace Quillet.Game;

/// <summary>Ends the lesson that is shown.</summary>
public sealed class GotItButton : MyButton
{
    public override void OnButtonClick()
    {
        Sound.instance?.PlayButton(Sound.Button.Default);
        LevelMaster.instance.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }
}
