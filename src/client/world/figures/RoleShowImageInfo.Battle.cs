namespace Client;

// What waits in battle for the end of a flip-book.
public partial class RoleShowImageInfo
{
    private bool HoldsBlow => false;
}
