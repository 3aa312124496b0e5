namespace Quillet.Game;

/// <summary>Ends the lesson that is shown. So does the back key.</summary>
public sealed class GotItButton : MyButton
{
    public override void OnButtonClick()
    {
        Sound.instance?.PlayButton(Sound.Button.Default);
        LevelMaster.instance.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }

    protected override void OnEnable() => AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.high, OnBack);
    protected override void OnDisable() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.high, OnBack);

    private bool OnBack()
    {
        // Its board stays a moment after the lesson.
        if (LevelMaster.instance.userGuide is not { GuideTypeStatus: not UserGuid.GuideType.None } || StaticUI.Instance.IsSettingShowing()) return false;
        OnButtonClick();
        return true;
    }
}
