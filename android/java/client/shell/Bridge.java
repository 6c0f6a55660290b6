package client.shell;

import android.app.Activity;
import android.content.ActivityNotFoundException;
import android.content.Intent;
import android.net.Uri;
import android.webkit.WebMessage;
import android.webkit.WebMessagePort;
import android.webkit.WebView;
import android.widget.Toast;
import java.io.IOException;
import java.util.Scanner;
import java.util.function.Consumer;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/** Speaks with shell.js in the shown page. */
class Bridge {
  private final Activity window;
  private final Uri home;
  private final Permissions permissions;
  private final Picker picker;
  private final Downloads downloads;
  private final Bluetooth bluetooth;
  private WebMessagePort port;

  Bridge(Activity window, Uri home, Permissions permissions, Picker picker) {
    this.window = window;
    this.home = home;
    this.permissions = permissions;
    this.picker = picker;
    downloads = new Downloads(window);
    bluetooth = new Bluetooth(window, () -> tell("gone", null));
  }

  void connect(WebView page) {
    bluetooth.disconnect(); // the page before had it
    page.evaluateJavascript(script(), done -> {
      WebMessagePort[] ends = page.createWebMessageChannel();
      port = ends[0];
      port.setWebMessageCallback(new Calls());
      page.postWebMessage(new WebMessage("", new WebMessagePort[] {ends[1]}), home);
    });
  }

  /** The page is gone. */
  void close() {
    bluetooth.disconnect();
    port = null;
  }

  private String script() {
    try (Scanner file = new Scanner(window.getAssets().open("shell.js"), "UTF-8")) {
      return file.useDelimiter("\\A").next();
    } catch (IOException reason) {
      throw new IllegalStateException(reason);
    }
  }

  /** What shell.js hears without having asked. */
  void tell(String event, JSONObject detail) {
    if (port != null) port.postMessage(new WebMessage(new JSONArray().put(0).put(event).put(detail).toString()));
  }

  /** What shell.js asks for: [id, name, …]. Nothing is the answer to what could not be done. */
  private class Calls extends WebMessagePort.WebMessageCallback {
    @Override
    public void onMessage(WebMessagePort asking, WebMessage message) {
      try {
        JSONArray call = new JSONArray(message.getData());
        int id = call.getInt(0);
        Consumer<Object> answer = result ->
          asking.postMessage(new WebMessage(new JSONArray().put(id).put(result).toString()));
        permissions.request(neededFor(call.getString(1)), allowed -> {
          if (allowed) carryOut(call, answer);
          else answer.accept(null);
        });
      } catch (JSONException unreadable) {
        // nobody could be answered
      }
    }
  }

  private static String[] neededFor(String call) {
    switch (call) {
      case "create":
        return Permissions.SAVE;
      case "choose":
      case "connect":
        return Permissions.PRINT;
      default:
        return Permissions.NOTHING;
    }
  }

  private void carryOut(JSONArray call, Consumer<Object> answer) {
    try {
      switch (call.getString(1)) {
        case "open":
          openOutside(Uri.parse(call.getString(2)));
          answer.accept(true);
          break;
        case "settings":
          permissions.openSettings();
          answer.accept(true);
          break;
        case "tapped":
          picker.noteField(call.getString(2));
          answer.accept(true);
          break;
        case "left":
          answer.accept(picker.leftFiles());
          break;
        case "read":
          answer.accept(picker.read(call.getInt(2)));
          break;
        case "create":
        case "append":
        case "finish":
        case "show":
          answer.accept(downloads.take(call));
          break;
        default:
          bluetooth.take(call, answer);
      }
    } catch (JSONException unreadable) {
      answer.accept(null);
    }
  }

  void openOutside(Uri address) {
    if (!"https".equals(address.getScheme()) && !"http".equals(address.getScheme())) return;
    try {
      window.startActivity(new Intent(Intent.ACTION_VIEW, address));
    } catch (ActivityNotFoundException none) {
      Toast.makeText(window, "没有可以打开网页的应用", Toast.LENGTH_LONG).show();
    }
  }
}
