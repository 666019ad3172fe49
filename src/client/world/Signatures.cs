/*
 * Tells whether a role is the logged-in one by comparing ids.
 */
namespace Client;

public partial class Role
{
    public bool isRepeat;
    public bool isMainRole => roleAttr.rid == realCurLoginRid;
}
