namespace Client;

/// <summary>Holds nothing: figures of the map come from the pools of all templates.</summary>
public class RoleNormalPoolMange : SingletonTemplate<RoleNormalPoolMange>;
