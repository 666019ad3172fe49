using Client;
using Engine;

Setup.Register();
App.Start(new WindowBackend("Quorvane Arena"), scene: 0);
while (App.Step())
{
}
