namespace Client;

/// <summary>A figure shown in the interface, with what draws it.</summary>
public class UIRoleResult
{
    public UIRoleCameraModule? m_Module { get; set; }
    public UIRoleNormalEvent? m_UIRole { get; set; }
    public Role? m_Role { get; set; }
}
