using Client;
using Engine;
using Play;

if (WindowTool.IsAsked(args))
    return WindowTool.Run(args, Source.Content);

Setup.Register();
App.Start(new WindowBackend("Quorvane Arena"), scene: 0);
while (App.Step())
{
}

return 0;
