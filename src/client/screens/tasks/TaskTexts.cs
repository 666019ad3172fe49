namespace Client;

public partial class TaskPanelItemScreen
{
}
